import type { SignInLink } from '#shell/links/deepLink.ts';
import type { AuthResult } from '../auth/authResult.ts';
import { type CallbackOutcome, socialAuthService } from './socialAuthService.ts';
import { classifyCallbackError } from './socialCallbackError.ts';
import { isGatewayProvider } from './socialProviders.ts';

/** Somebody has come back from a provider. */
export async function completeCallback(
  link: Extract<SignInLink, { type: 'authCallback' }>,
): Promise<AuthResult<CallbackOutcome>> {
  const { provider, state } = link;
  if ('error' in link) {
    return socialAuthService.rejectPendingCallback(provider, state, classifyCallbackError(link.error));
  }
  return isGatewayProvider(provider)
    ? socialAuthService.completeCustomOAuthCallback('exchange' in link ? link.exchange : '', state, provider)
    : socialAuthService.completeOAuthCallback('code' in link ? link.code : '', state, provider);
}
