/*
 * Starts a sign-in through a provider and ends either with the provider's page visited or with a
 * refusal. Both entry points run through start and differ only in how they turn a fresh state into
 * an address: one asks the Supabase client, the other builds a gateway address itself. The state
 * is kept before the page is visited, because the way back is matched against it.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { refuse } from '../../auth/authErrorMap.ts';
import type { AuthResult } from '../../auth/authResult.ts';
import type { SocialAuthService } from '../socialAuthService.ts';
import { getProviderLabel, type SocialProvider } from '../socialProviders.ts';
import { findProviderClient } from './providerAvailability.ts';
import { callbackAddress, startAddress, visitProvider } from './providerPage.ts';
import type { SocialSurroundings } from './socialSurroundings.ts';
import { createState, keepState, type OAuthStateRecord } from './stateRecords.ts';

type Starting = Pick<SocialAuthService, 'beginOAuth' | 'beginCustomOAuth'>;
type Address = AuthResult<{ url: string; flowId?: OAuthStateRecord['flowId'] }>;

export function createSignInStart(surroundings: SocialSurroundings): Starting {
  const { gatewayUrl, isGatewayUrl } = surroundings;

  // A refusal can come from the missing client, from findAddress or from visitProvider, whose null
  // means success. All three end in closing the prepared window, so nobody is left with an empty
  // one.
  async function start<Provider extends SocialProvider>(
    provider: Provider,
    prepared: Window | null | undefined,
    findAddress: (state: string, client: SupabaseClient) => Promise<Address>,
  ): Promise<AuthResult<{ provider: Provider }>> {
    const state = createState();
    const client = findProviderClient(surroundings, provider);
    const address = client.ok ? await findAddress(state, client.data) : client;
    let refusal = address.ok ? null : address;
    if (address.ok) {
      const { url, flowId } = address.data;
      // Kept only once there is an address, so a failed attempt does not push out one of the six
      // newest states.
      keepState({ state, provider, purpose: 'sign-in', flowId });
      refusal = await visitProvider(surroundings, { url, provider, purpose: 'sign-in', prepared });
    }
    if (!refusal) return { ok: true, data: { provider } };
    prepared?.close();
    return refusal;
  }

  /** The browser gets there through the gateway, which accepts only addresses of this very form. */
  function wrapForGoogle(url: string, callback: string, state: string): string | null {
    const { origin, pathname, searchParams } = new URL(url);
    const isExpected =
      origin === new URL(surroundings.config.url).origin &&
      pathname === '/auth/v1/authorize' &&
      searchParams.get('provider') === 'google' &&
      searchParams.get('redirect_to') === callback &&
      searchParams.has('code_challenge');
    // Plain base64 may hold +, / and =, which have meanings of their own in a query, so the
    // URL-friendly alphabet is used without padding.
    const authorize = btoa(url).replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
    return isExpected ? `${gatewayUrl}/google/start?state=${state}&authorize=${authorize}` : null;
  }

  return {
    beginOAuth: (provider, prepared) =>
      start(provider, prepared, async (state, { auth }) => {
        const redirectTo = callbackAddress(gatewayUrl, provider, state);
        // Without skipBrowserRedirect the client would send the page to the provider itself,
        // before the state is kept.
        const options = { redirectTo, skipBrowserRedirect: true };
        const { data, error } = await auth.signInWithOAuth({ provider, options });
        if (error || !data.url) return refuse('AUTH_PROVIDER_FAILED', `Corvela could not start ${provider} sign in.`);
        const url = provider === 'google' ? wrapForGoogle(data.url, redirectTo, state) : data.url;
        return url
          ? { ok: true, data: { url, flowId: data.flowId ?? undefined } }
          : refuse('AUTH_PROVIDER_FAILED', 'Google sign-in is misconfigured.');
      }),

    beginCustomOAuth: (provider, prepared) =>
      start(provider, prepared, async state => {
        // No Supabase flow is involved here, so the kept record has no flowId.
        const url = startAddress(gatewayUrl, provider, state);
        return isGatewayUrl(url)
          ? { ok: true, data: { url } }
          : refuse('AUTH_PROVIDER_FAILED', `${getProviderLabel(provider)} sign-in is misconfigured.`);
      }),
  };
}
