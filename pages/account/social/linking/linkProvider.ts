/*
 * Connects a further provider to the account that is signed in. The user and the gateway's
 * identities are read first, since a provider that is already linked needs no page. Then the
 * address comes from the gateway or from Supabase, the state is kept and the page is visited. A
 * refusal along the way is returned as it is, and isConnected: false on success tells that the
 * person still has to finish in the browser.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { appConfiguration } from '#core/config/appConfiguration.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { findAuthErrorCode, refuse } from '../../auth/authErrorMap.ts';
import type { AuthErrorCode, AuthResult } from '../../auth/authResult.ts';
import { callProviderFunction } from '../flow/gatewayProviders.ts';
import { findProviderClient } from '../flow/providerAvailability.ts';
import { callbackAddress, startAddress, visitProvider } from '../flow/providerPage.ts';
import type { SocialSurroundings } from '../flow/socialSurroundings.ts';
import { createState, keepState } from '../flow/stateRecords.ts';
import type { SocialAuthService } from '../socialAuthService.ts';
import { getProviderLabel, isGatewayProvider, type SocialProvider } from '../socialProviders.ts';
import { isConsentPage } from './consentPage.ts';
import { listExternalIdentities, listLinked, readUser } from './signInMethods.ts';

type Address = AuthResult<{ url: string; flowId?: string | undefined }>;

export const createProviderLink =
  (surroundings: SocialSurroundings): SocialAuthService['beginProviderLink'] =>
  async provider => {
    const label = getProviderLabel(provider);
    const found = findProviderClient(surroundings, provider);
    if (!found.ok) return found;
    const { data: client } = found;
    const signedIn = await readUser(client, signInAgain);
    if (!signedIn.ok) return signedIn;
    const { user, token } = signedIn.data;
    const external = await listExternalIdentities(client);
    if (!external.ok) return external;
    if (listLinked(user, external.data).includes(provider)) {
      return { ok: true, data: { provider, message: `${label} is already connected.`, isConnected: true } };
    }
    const state = createState();
    const address = isGatewayProvider(provider)
      ? await askGateway(surroundings, provider, state, token)
      : await askBackend(surroundings, client, provider, state);
    if (!address.ok) return address;
    const { url, flowId } = address.data;
    // Has to precede the visit, since the way back is looked up among the kept states. The purpose
    // tells it apart from a sign-in.
    keepState({ state, provider, purpose: 'link', flowId });
    const message = `Complete ${label} connection in your browser, then return to Corvela.`;
    // visitProvider answers null when nothing went wrong, so ?? puts the success in its place and
    // lets a refusal through.
    return (
      (await visitProvider(surroundings, { url, provider, purpose: 'link' })) ?? {
        ok: true,
        data: { provider, message, isConnected: false },
      }
    );
  };

const signInAgain = 'Sign in again before connecting a provider.';

async function askBackend(
  { config, gatewayUrl, providerPages }: SocialSurroundings,
  { auth }: SupabaseClient,
  provider: 'google' | 'apple',
  state: string,
): Promise<Address> {
  const redirectTo = callbackAddress(gatewayUrl, provider, state);
  const { data, error } = await auth.linkIdentity({ provider, options: { redirectTo, skipBrowserRedirect: true } });
  const failed = 'Account linking could not start.';
  // The address can be missing without an error. The bracket is then null and the general code
  // applies, as it does for an error that has no code of its own.
  if (error || !data.url) return refuse((error && findAuthErrorCode(error)) ?? 'AUTH_PROVIDER_FAILED', failed);
  // The provider sends people to Supabase's callback first, not to redirectTo, so redirect_uri has
  // to be that callback, on the configured address or on the service's api domain.
  const callbacks = [config.url, `https://api.${appConfiguration.serviceDomain}`].map(url => `${url}/auth/v1/callback`);
  return isConsentPage(data.url, provider, { callbacks, standIns: providerPages })
    ? { ok: true, data: { url: data.url, flowId: data.flowId ?? undefined } }
    : refuse('AUTH_PROVIDER_FAILED', failed);
}

async function askGateway(
  { config, gatewayUrl }: SocialSurroundings,
  provider: SocialProvider,
  state: string,
  token: string,
): Promise<Address> {
  const label = getProviderLabel(provider);
  try {
    // The same state goes to the gateway as the nonce and into startAddress below, which ties the
    // page to this request.
    const query = { nonce: state };
    const { status, reply } = await callProviderFunction(config, provider, { action: 'start-link', query, token });
    // The address that comes with it could only be this one.
    if (status < 400 && reply.loginUrl) return { ok: true, data: { url: startAddress(gatewayUrl, provider, state) } };
    // A reply without a code becomes the text 'undefined', which equals none of the known codes,
    // so the status alone decides.
    return refuse(...describeRefusal(status, String(reply.code).toLowerCase(), label));
  } catch (error) {
    // Only a call that throws ends here; an answer with an error status has been turned into a
    // refusal above.
    loggingService.logWarn('Linking a provider was broken off.', { error, provider }, 'auth');
    const message = `Corvela could not start ${label} account linking. Check your connection and try again.`;
    return refuse('AUTH_NETWORK_ERROR', message);
  }
}

/**
 * Either the status or the code is enough, and the first match wins: 429 with 'already_linked' is
 * reported as rate limited, while 409 with 'already_linked' gets as far as the fourth case.
 */
function describeRefusal(status: number, code: string, label: string): [AuthErrorCode, message: string] {
  if (status === 401 || code === 'unauthorized') return ['AUTH_SESSION_FAILED', signInAgain];
  if (status === 429 || code === 'rate_limited') {
    return ['AUTH_RATE_LIMITED', 'Too many connection attempts. Try again shortly.'];
  }
  if (status === 503 || code === 'unavailable' || code === 'not_configured') {
    return ['AUTH_PROVIDER_FAILED', `${label} linking is temporarily unavailable.`];
  }
  if (code === 'identity_already_linked' || code === 'already_linked') {
    return ['AUTH_IDENTITY_ALREADY_LINKED', `${label} is already linked to another Corvela account.`];
  }
  return ['AUTH_PROVIDER_FAILED', `Corvela could not start ${label} account linking.`];
}
