import type { SupabaseClient } from '@supabase/supabase-js';
import type { BackendAvailability } from '#core/backend/supabaseClient.ts';
import type { AppConfiguration } from '#core/config/appConfiguration.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { refuse } from '../authErrorMap.ts';
import type { AuthResult } from '../authResult.ts';
import { classifyAuthError } from './classifyAuthError.ts';

export interface AuthBackend {
  getClient(): SupabaseClient | null;
  getAvailability(): BackendAvailability;
  getConfig(): AppConfiguration['supabase'];
}

/** Runs an operation that needs the backend. What the client raises, such as a lock that can't be had, is a refusal too. */
export async function requireAuthBackend<Data>(
  { getClient, getAvailability }: AuthBackend,
  operation: (client: SupabaseClient) => Promise<AuthResult<Data>>,
): Promise<AuthResult<Data>> {
  const { enabled, configured, reason } = getAvailability();
  if (!enabled) return refuse('AUTH_DISABLED', 'Authentication is disabled for the current data source.');
  if (!configured) return refuse('AUTH_NOT_CONFIGURED', reason ?? 'Supabase Auth is not configured.');
  const client = getClient();
  if (!client) return refuse('AUTH_NOT_CONFIGURED', 'Supabase client is unavailable.');
  try {
    return await operation(client);
  } catch (error) {
    loggingService.logWarn('An account operation was broken off.', { error }, 'auth');
    return classifyAuthError(error instanceof Error ? error : new Error(String(error)));
  }
}
