/*
 * Disconnects a provider from the signed-in account unless that would take away the last way to
 * sign in. Both checks use a freshly read user and the gateway's list, and run before anything is
 * changed. Then the gateway or Supabase removes the link, through a helper that answers null for
 * success. Either server can still object that this is the last way in, which gives the same
 * refusal as the check made here.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { loggingService } from '#core/logging/loggingService.ts';
import { findAuthErrorCode, refuse } from '../../auth/authErrorMap.ts';
import type { AuthFailure } from '../../auth/authResult.ts';
import { callProviderFunction } from '../flow/gatewayProviders.ts';
import { notConfigured } from '../flow/providerAvailability.ts';
import type { SocialSurroundings } from '../flow/socialSurroundings.ts';
import type { SocialAuthService } from '../socialAuthService.ts';
import { getProviderLabel, isGatewayProvider, type SocialProvider } from '../socialProviders.ts';
import { hasOtherWayIn, listExternalIdentities, listLinked, readUser } from './signInMethods.ts';

const lastWayIn = refuse('AUTH_LAST_SIGN_IN_METHOD');

export const createProviderUnlink =
  (surroundings: SocialSurroundings): SocialAuthService['unlinkProvider'] =>
  async provider => {
    const label = getProviderLabel(provider);
    const client = surroundings.getClient();
    if (!client) return notConfigured;
    const signedIn = await readUser(client, 'Sign in again before disconnecting a provider.');
    if (!signedIn.ok) return signedIn;
    const { user, token } = signedIn.data;
    const listed = await listExternalIdentities(client);
    if (!listed.ok) return listed;
    const { data: external } = listed;
    // Comes before the check for another way in, so a provider that is not linked is reported as
    // such.
    if (!listLinked(user, external).includes(provider)) {
      return refuse('AUTH_INVALID_INPUT', `${label} is not connected.`);
    }
    // With only ['steam'] linked and no password this refuses; with ['steam', 'google'] the other
    // provider is enough to go on.
    if (!hasOtherWayIn(user, external, provider)) return lastWayIn;

    const refusal = isGatewayProvider(provider)
      ? await askGateway(surroundings, provider, token)
      : await askBackend(client);
    return refusal ?? { ok: true, data: { provider, message: `${label} was disconnected.`, isConnected: false } };

    async function askBackend(client: SupabaseClient): Promise<AuthFailure | null> {
      // Supabase wants the whole identity, not the provider's name. One that is known only from
      // the gateway's list is not found here and cannot be removed this way.
      const identity = user.identities?.find(known => known.provider === provider);
      const failed = refuse('AUTH_PROVIDER_FAILED', `${label} could not be disconnected.`);
      if (!identity) return failed;
      const { error } = await client.auth.unlinkIdentity(identity);
      if (error) return findAuthErrorCode(error) === 'AUTH_LAST_SIGN_IN_METHOD' ? lastWayIn : failed;
      const change = { target_provider: provider, target_event: 'provider_unlinked' };
      // The identity is already gone by now, so an error in this answer does not turn the result
      // into a refusal.
      await client.rpc('audit_provider_connection_change', change);
      return null;
    }
  };

async function askGateway(
  { config }: SocialSurroundings,
  provider: SocialProvider,
  token: string,
): Promise<AuthFailure | null> {
  const failed = `${getProviderLabel(provider)} could not be disconnected.`;
  try {
    const { status, reply } = await callProviderFunction(config, provider, {
      action: 'unlink',
      token,
      body: { confirm: true },
    });
    // Looked at before the status, which could only lead to the general refusal.
    if (reply.code === 'last_method') return lastWayIn;
    return status < 400 ? null : refuse('AUTH_PROVIDER_FAILED', failed);
  } catch (error) {
    loggingService.logWarn('Unlinking a provider was broken off.', { error, provider }, 'auth');
    return refuse('AUTH_NETWORK_ERROR', failed);
  }
}
