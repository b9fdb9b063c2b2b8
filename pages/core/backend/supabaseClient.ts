import type { SupabaseClient } from '@supabase/supabase-js';
import { dataSourceService } from '../config/dataSourceService.ts';
import { buildClient } from './client/buildClient.ts';

export interface BackendAvailability {
  /** The hosted backend is the selected data source. */
  enabled: boolean;
  configured: boolean;
  /** Why the backend can't be used; absent when it can. */
  reason?: string;
}

let built: SupabaseClient | undefined;
let override: SupabaseClient | undefined;

/**
 * The page's one client, the same object for the page's life; null while the backend can't be used.
 * Never wait for a client call inside an `onAuthStateChange` listener: sign-in holds the lock that the call needs.
 */
export function getSupabaseClient(): SupabaseClient | null {
  if (override) return override;
  if (!getBackendAvailability().configured) return null;
  built ??= buildClient(dataSourceService.getSupabaseConfig());
  return built;
}

export function getBackendAvailability(): BackendAvailability {
  if (override) return { enabled: true, configured: true };
  const { configured, reason } = dataSourceService.getStatus();
  return { enabled: true, configured, ...(reason && { reason }) };
}

/** For fixtures and tests: every later `getSupabaseClient` answers this client, until there is none again. */
export function setBackendClientOverride(client: SupabaseClient | undefined): void {
  override = client;
}
