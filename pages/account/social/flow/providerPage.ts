/*
 * Opens a provider's page, in a window prepared beforehand or through the external link service,
 * and marks the sign-in as pending once that has worked. It also builds the gateway's addresses,
 * which carry the state that leads back to the record.
 */
import { bridge } from '#core/bridge/bridge.ts';
import { refuse } from '../../auth/authErrorMap.ts';
import type { AuthFailure } from '../../auth/authResult.ts';
import { beginPendingSocialSignIn } from '../pendingSocialSignIn.ts';
import type { SocialProvider } from '../socialProviders.ts';
import type { SocialSurroundings } from './socialSurroundings.ts';
import type { OAuthStateRecord } from './stateRecords.ts';

interface Visit {
  url: string;
  provider: SocialProvider;
  purpose: OAuthStateRecord['purpose'];
  prepared?: Window | null | undefined;
}

/** Sends the person to a provider, and from then on waits for them. */
export async function visitProvider(
  { links }: SocialSurroundings,
  { url, provider, purpose, prepared }: Visit,
): Promise<AuthFailure | null> {
  // The prepared window is used only where the bridge offers no externalLinks; otherwise the link
  // service opens the address.
  const opened = prepared && !bridge()?.externalLinks ? navigate(prepared, url) : await links.openExternalUrl(url);
  // Returns before the pending mark is set, so nobody is waited for whose page never opened.
  if (!opened.ok) return refuse('AUTH_NETWORK_ERROR', links.getUserFriendlyError(opened.reason));
  beginPendingSocialSignIn(provider, purpose);
  return null;
}

/**
 * Somebody may have closed the window meanwhile. Replacing its address keeps the page it held out
 * of the history.
 */
function navigate(prepared: Window, url: string) {
  if (prepared.closed) return { ok: false, reason: 'EXTERNAL_URL_OPEN_FAILED' } as const;
  prepared.location.replace(url);
  return { ok: true } as const;
}

export const callbackAddress = (gatewayUrl: string, provider: SocialProvider, state: string): string =>
  `${gatewayUrl}/${provider}/callback?state=${state}`;

/** The gateway's own providers begin here. */
export const startAddress = (gatewayUrl: string, provider: SocialProvider, state: string): string =>
  `${gatewayUrl}/${provider}/start?nonce=${state}`;
