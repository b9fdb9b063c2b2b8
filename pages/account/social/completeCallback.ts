import type { SignInLink } from '#shell/links/deepLink.ts';
import type { AuthResult } from '../auth/authResult.ts';
import { findState } from './flow/stateRecords.ts';
import { type CallbackOutcome, socialAuthService } from './socialAuthService.ts';
import { classifyCallbackError } from './socialCallbackError.ts';
import { isGatewayProvider } from './socialProviders.ts';

type CallbackLink = Extract<SignInLink, { type: 'authCallback' }>;

/** Whether following the link would sign somebody in, in place of connecting an account to the one that is open. */
export const opensAccount = (link: CallbackLink): boolean =>
  !('error' in link) && findState(link.state, link.provider)?.purpose === 'sign-in';

/** Somebody has come back from a provider. */
export async function completeCallback(link: CallbackLink): Promise<AuthResult<CallbackOutcome>> {
  const { provider, state } = link;
  if ('error' in link) {
    return socialAuthService.rejectPendingCallback(provider, state, classifyCallbackError(link.error));
  }
  return isGatewayProvider(provider)
    ? socialAuthService.completeCustomOAuthCallback('exchange' in link ? link.exchange : '', state, provider)
    : socialAuthService.completeOAuthCallback('code' in link ? link.code : '', state, provider);
}
