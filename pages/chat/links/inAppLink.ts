import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { isSignInLink, type PlaceLink } from '#shell/links/deepLink.ts';
import { parseDeepLink } from '#shell/links/parseDeepLink.ts';
import { buildMessageDeepLink, parsePostLinkTarget } from '#shell/links/postLinkTarget.ts';

/** A link that leads to a place in the application. */
export interface InAppLink {
  /** In the form that the application opens. */
  readonly url: string;
  readonly place: PlaceLink;
}

const ownHost = new URL(serviceWebOrigin).host.replaceAll('.', '\\.');
const ownAddress = new RegExp(`^(?:https?://)?(?:www\\.)?${ownHost}/`, 'i');

/** Takes an address as people write it, also without its scheme. Null when it leads elsewhere. */
export function readInAppLink(address: string): InAppLink | null {
  const written = address.replace(ownAddress, `${serviceWebOrigin}/`);
  const message = parsePostLinkTarget(written);
  const link = message && !('slug' in message) ? buildMessageDeepLink(message) : written;
  const parsed = parseDeepLink(link);
  if (!parsed.ok || isSignInLink(parsed.action) || parsed.action.type === 'authOpen') return null;
  // The parsed address lacks the invitation that some links carry, and the part of a profile that others name.
  const isCut = 'inviteToken' in parsed.action || 'tab' in parsed.action;
  return { url: isCut ? link : parsed.url, place: parsed.action };
}
