import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { buildSettings } from '#core/config/buildSettings.ts';
import { dataSourceService } from '#core/config/dataSourceService.ts';
import { getAuthCallbackBaseUrl, isApprovedAuthGatewayUrl } from '#core/config/serviceAddresses.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import type { LogSentence } from '#core/values/serviceResult.ts';
import { externalLinkService } from '#shell/links/externalLinkService.ts';
import type { AuthErrorCode, AuthFailure, AuthResult } from '../auth/authResult.ts';
import { authService, type SignInOutcome } from '../auth/authService.ts';
import { createSignInFinish } from './flow/finishSignIn.ts';
import { findAvailability } from './flow/providerAvailability.ts';
import type { SocialSurroundings } from './flow/socialSurroundings.ts';
import { createSignInStart } from './flow/startSignIn.ts';
import { type SocialProvider, signInProviders } from './socialProviders.ts';

export interface ProviderAvailability {
  readonly enabled: boolean;
  /** Why not. */
  readonly reason?: LogSentence;
}

export interface AccountProviderState {
  readonly provider: SocialProvider;
  readonly label: string;
  readonly available: boolean;
  readonly linked: boolean;
  /** The address of the account there, where it is known: the browser decides which one is connected. */
  readonly address: string | undefined;
  readonly reason: LogSentence | null;
  readonly linkedAt: string | null;
  readonly lastUsedAt: string | null;
}

/** How it ends when somebody comes back from a provider. */
export type CallbackOutcome = SignInOutcome | { readonly kind: 'linked' };

type Started = AuthResult<{ readonly provider: SocialProvider }>;
type Changed = AuthResult<{
  readonly provider: SocialProvider;
  readonly message: LogSentence;
  /** By now. Whoever has been sent to the provider has that before them. */
  readonly isConnected: boolean;
}>;

/** Signs people in with an account they have elsewhere, and links such accounts to theirs. */
export interface SocialAuthService {
  getAvailableProviders(): SocialProvider[];
  getProviderAvailability(provider: SocialProvider): ProviderAvailability;

  /** Opens the provider's page. A window prepared by `prepareExternalWindow` is used, or closed again. */
  beginOAuth(provider: 'google' | 'apple', prepared?: Window | null): Promise<Started>;
  beginCustomOAuth(provider: 'steam' | 'epic', prepared?: Window | null): Promise<Started>;
  /** Google or Apple sent the person back with a code. */
  completeOAuthCallback(code: string, state: string, provider: SocialProvider): Promise<AuthResult<CallbackOutcome>>;
  /** The gateway sent the person back; the exchange proves that they have been at the provider. */
  completeCustomOAuthCallback(
    exchange: string,
    state: string,
    provider: SocialProvider,
  ): Promise<AuthResult<CallbackOutcome>>;
  /** For people who give up, and for a link that brings an error: `classifyCallbackError` names its code. */
  rejectPendingCallback(provider: SocialProvider, state?: string, code?: AuthErrorCode): AuthFailure;

  getAccountProviderStates(): Promise<AuthResult<AccountProviderState[]>>;
  /** Nobody is sent to the provider for an account that is connected already, as from another computer. */
  beginProviderLink(provider: SocialProvider): Promise<Changed>;
  /** Never takes the last way to sign in. */
  unlinkProvider(provider: SocialProvider): Promise<Changed>;
}

export const createSocialAuthService = (surroundings: SocialSurroundings): SocialAuthService => ({
  getAvailableProviders: () => signInProviders.filter(provider => findAvailability(surroundings, provider).enabled),
  getProviderAvailability: provider => findAvailability(surroundings, provider),
  ...createSignInStart(surroundings),
  ...createSignInFinish(surroundings),
  // Only the settings ask for these, and for the states first: whatever is pressed there is at hand by then.
  async getAccountProviderStates() {
    const [{ createProviderStates }] = await Promise.all([
      import('./linking/providerStates.ts'),
      import('./linking/linkProvider.ts'),
      import('./linking/unlinkProvider.ts'),
    ]);
    return createProviderStates(surroundings)();
  },
  async beginProviderLink(provider) {
    const { createProviderLink } = await import('./linking/linkProvider.ts');
    return createProviderLink(surroundings)(provider);
  },
  async unlinkProvider(provider) {
    const { createProviderUnlink } = await import('./linking/unlinkProvider.ts');
    return createProviderUnlink(surroundings)(provider);
  },
});

export const socialAuthService = createSocialAuthService({
  auth: authService,
  links: externalLinkService,
  getClient: getSupabaseClient,
  isBackendReady() {
    const { isSupabase, configured } = dataSourceService.getStatus();
    return isSupabase && configured;
  },
  takesLinks: () => !safeModeService.getStartupState().active,
  config: dataSourceService.getSupabaseConfig(),
  gatewayUrl: getAuthCallbackBaseUrl(),
  isGatewayUrl: isApprovedAuthGatewayUrl,
  providerPages: buildSettings.VITE_PROVIDER_PAGES,
});
