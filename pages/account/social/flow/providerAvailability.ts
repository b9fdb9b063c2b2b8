/*
 * Decides whether a provider can be used now, and hands out the client for it. findAvailability
 * gives the first reason against it; findProviderClient turns that reason into a refusal, or goes
 * on to fetch the client.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { refuse } from '../../auth/authErrorMap.ts';
import type { AuthResult } from '../../auth/authResult.ts';
import type { ProviderAvailability } from '../socialAuthService.ts';
import { getProviderLabel, type SocialProvider } from '../socialProviders.ts';
import type { SocialSurroundings } from './socialSurroundings.ts';

export const notConfigured = refuse('AUTH_NOT_CONFIGURED', 'Supabase Auth is not configured.');

export function findAvailability(
  { config, isBackendReady, takesLinks }: SocialSurroundings,
  provider: SocialProvider,
): ProviderAvailability {
  const no = (reason: string) => ({ enabled: false, reason });
  // Comes first, so this provider gets the same answer whatever the surroundings, and the lookup
  // below needs no entry for it.
  if (provider === 'epic') return no('Epic Games sign-in is no longer offered. Use Steam, Google, or Apple.');
  if (!takesLinks()) return no('Restart Corvela normally to sign in through a provider.');
  if (!isBackendReady()) return no('Available when Supabase mode is configured.');
  const { steamOAuthEnabled, googleOAuthEnabled, appleOAuthEnabled } = config;
  // With googleOAuthEnabled false, 'google' finds false here and is told that its setup is
  // required, even if Steam is on.
  const isOn = { steam: steamOAuthEnabled, google: googleOAuthEnabled, apple: appleOAuthEnabled }[provider];
  return isOn ? { enabled: true } : no(`${getProviderLabel(provider)} provider setup is required.`);
}

/** The client that leads to a provider, or why nobody gets there now. */
export function findProviderClient(
  surroundings: SocialSurroundings,
  provider: SocialProvider,
): AuthResult<SupabaseClient> {
  const { enabled, reason = 'This social provider is unavailable.' } = findAvailability(surroundings, provider);
  if (!enabled) return refuse('AUTH_PROVIDER_FAILED', String(reason));
  const client = surroundings.getClient();
  // The client can still be null after the checks have passed, hence a refusal of its own.
  return client ? { ok: true, data: client } : notConfigured;
}
