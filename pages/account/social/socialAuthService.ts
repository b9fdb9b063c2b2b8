import type { AuthErrorCode } from '../auth/authResult.ts';
import type { SignInOutcome } from '../auth/authService.ts';
import type { SocialProvider } from './socialProviders.ts';

export type SocialResult<Data = void> =
  | { readonly ok: true; readonly data: Data }
  | { readonly ok: false; readonly code: AuthErrorCode; readonly error: string };

export interface ProviderAvailability {
  readonly enabled: boolean;
  /** Why not. */
  readonly reason?: string;
}

export interface AccountProviderState {
  readonly provider: SocialProvider;
  readonly label: string;
  readonly available: boolean;
  readonly linked: boolean;
  readonly reason: string | null;
  readonly linkedAt: string | null;
  readonly lastUsedAt: string | null;
}

type Started = SocialResult<{ readonly provider: SocialProvider }>;
type Changed = SocialResult<{ readonly provider: SocialProvider; readonly message: string }>;

/** Signs people in with an account they have elsewhere, and links such accounts to theirs. */
export interface SocialAuthService {
  getAvailableProviders(): SocialProvider[];
  getProviderAvailability(provider: SocialProvider): ProviderAvailability;

  /** Opens the provider's page. A window prepared by `prepareExternalWindow` is used, or closed again. */
  beginOAuth(provider: 'google' | 'apple', prepared?: Window | null): Promise<Started>;
  beginCustomOAuth(provider: 'steam' | 'epic', prepared?: Window | null): Promise<Started>;
  /** The provider sent the person back with a code. The second factor may still be owed. */
  completeOAuthCallback(code: string, state: string, provider: SocialProvider): Promise<SocialResult<SignInOutcome>>;
  /** The same for the gateway's providers, also after linking one. */
  completeCustomOAuthCallback(
    exchange: string,
    state: string,
    provider: SocialProvider,
  ): Promise<SocialResult<{ readonly linked: true } | ({ readonly linked: false } & SignInOutcome)>>;
  /** For a link that brings an error, and for people who give up. */
  rejectPendingCallback(provider: SocialProvider, state?: string, code?: AuthErrorCode): SocialResult<never>;

  getAccountProviderStates(): Promise<SocialResult<AccountProviderState[]>>;
  beginProviderLink(provider: SocialProvider): Promise<Changed>;
  /** Never takes the last way to sign in. */
  unlinkProvider(provider: SocialProvider): Promise<Changed>;
}

export declare const socialAuthService: SocialAuthService;
