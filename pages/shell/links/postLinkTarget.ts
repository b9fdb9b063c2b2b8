import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { isSyntacticallyValidSlug } from '#core/identifiers/publicIdentifier.ts';
import { isUuid } from '#core/values/isUuid.ts';

interface MessagePlace {
  readonly communityId: string;
  readonly channelId: string;
  readonly messageId: string;
}

/** A message that a link names: for everybody, by its community's slug, or for those who can read its channel. */
export type PostLinkTarget =
  { readonly slug: string; readonly messageId: string; readonly canonicalUrl: string } | MessagePlace;

const publicPost = /^\/c\/([^/]+)\/posts\/([^/]+)\/?$/;
const channelMessage = /^\/community\/([^/]+)\/channel\/([^/]+)\/message\/([^/]+)\/?$/;

/** Null for everything that is no link to a message. */
export function parsePostLinkTarget(link: string): PostLinkTarget | null {
  const url = URL.parse(link.trim());
  const isScheme = url?.protocol === 'zuvan:';
  if (!url || url.username || url.password || !(isScheme || url.origin === serviceWebOrigin)) return null;
  const [, slug = '', postId] = publicPost.exec(url.pathname) ?? [];
  if (!isScheme && isSyntacticallyValidSlug(slug) && isUuid(postId)) {
    const messageId = postId.toLowerCase();
    return { slug, messageId, canonicalUrl: `${serviceWebOrigin}/c/${slug}/posts/${messageId}` };
  }
  const path = isScheme ? `/${url.host}${url.pathname}` : url.pathname;
  const [, communityId, channelId, messageId] = channelMessage.exec(path) ?? [];
  return isUuid(communityId) && isUuid(channelId) && isUuid(messageId) ? { communityId, channelId, messageId } : null;
}

const buildMessagePath = ({ communityId, channelId, messageId }: MessagePlace) =>
  `community/${communityId}/channel/${channelId}/message/${messageId}`;

/** The link that the application opens by itself. */
export const buildMessageDeepLink = (place: MessagePlace): string => `zuvan://${buildMessagePath(place)}`;

/** The same for people who use the service in a browser. */
export const buildMessageWebLink = (place: MessagePlace): string => `${serviceWebOrigin}/${buildMessagePath(place)}`;

/** What people give to others: it leads back to where it was copied. */
export const buildMessageLink = (place: MessagePlace): string =>
  isWebRuntime() ? buildMessageWebLink(place) : buildMessageDeepLink(place);
