/*
 * Decides whether an address passes as a provider's consent page by comparing it with fixed hosts
 * and paths; a provider without an entry in paths is never accepted.
 */
import type { SocialProvider } from '../socialProviders.ts';

const hosts: Partial<Record<SocialProvider, string>> = {
  google: 'https://accounts.google.com',
  apple: 'https://appleid.apple.com',
};
const paths: Partial<Record<SocialProvider, string[]>> = {
  google: ['/o/oauth2/v2/auth', '/o/oauth2/auth'],
  apple: ['/auth/authorize'],
};

/** Whether the address is the provider's own page for giving consent, and leads back to one of our callbacks. */
export function isConsentPage(
  address: string,
  provider: SocialProvider,
  { callbacks, standIns }: { callbacks: readonly string[]; standIns: string },
): boolean {
  const url = URL.parse(address);
  if (!url || url.username || url.password || url.hash) return false;
  const host = standIns ? `${standIns}/${provider}` : hosts[provider];
  // If redirect_uri or state came twice, the provider might read another value than the one
  // compared here, so a second one fails the check.
  const [callback, ...moreCallbacks] = url.searchParams.getAll('redirect_uri');
  const [state, ...moreStates] = url.searchParams.getAll('state');
  return (
    Boolean(paths[provider]?.some(path => url.origin + url.pathname === host + path)) &&
    callbacks.includes(callback ?? '') &&
    Boolean(state) &&
    moreCallbacks.length + moreStates.length === 0
  );
}
