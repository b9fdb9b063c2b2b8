/*
 * Recognises links into the application and describes each by its kind and one canonical address.
 * Text is cut into pieces, splitLinkToken takes the address out of a piece, and readInAppLink
 * tells which place it leads to. Messages and invitations are told apart first, then describePlace
 * handles people, communities and events. What it calls unsupported becomes null for the callers
 * that look through a text.
 */
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import { buildMessageDeepLink, type PostLinkTarget, parsePostLinkTarget } from '#shell/links/postLinkTarget.ts';
import { readInAppLink } from './inAppLink.ts';
import { splitLinkToken } from './splitLinkToken.ts';

export type ProductLink =
  | { readonly kind: 'profile'; readonly canonicalUrl: string; readonly handle: string }
  | { readonly kind: 'community' | 'event'; readonly canonicalUrl: string }
  | { readonly kind: 'unsupported'; readonly canonicalUrl: null };

/** What a text links to inside the application and gets a card for. */
export type LinkOnlyTarget =
  | Exclude<ProductLink, { kind: 'unsupported' }>
  | { readonly kind: 'post'; readonly canonicalUrl: string; readonly post: PostLinkTarget }
  | { readonly kind: 'invitation'; readonly canonicalUrl: string; readonly code: string };

const unsupported: ProductLink = { kind: 'unsupported', canonicalUrl: null };

/** Knows the links to people, communities and events. */
export function parseProductLink(link: string): ProductLink {
  const place = readInAppLink(link.trim())?.place;
  return place ? describePlace(place) : unsupported;
}

/**
 * An address with an event slug is an event, although it holds a community slug as well; without
 * one it is the community itself.
 */
function describePlace(place: PlaceLink): ProductLink {
  if (place.type === 'profile') {
    const { username: handle } = place;
    return { kind: 'profile', handle, canonicalUrl: buildPublicUrl({ kind: 'profile', handle }) };
  }
  if (place.type !== 'publicAddress') return unsupported;
  const { communitySlug, eventSlug } = place;
  return eventSlug
    ? { kind: 'event', canonicalUrl: buildPublicUrl({ kind: 'event', communitySlug, eventSlug }) }
    : { kind: 'community', canonicalUrl: buildPublicUrl({ kind: 'community', communitySlug }) };
}

/** The link that a text consists of. */
export function findLinkOnlyTarget(body: string): LinkOnlyTarget | null {
  const text = body.trim();
  // A blank inside the trimmed text means that there is more than a link, so it isn't even
  // searched.
  return /\s/.test(text) ? null : readTarget(text);
}

/** The first link among other words. */
export function findInlineLinkTarget(body: string): LinkOnlyTarget | null {
  // Goes on past words and links that get no card, so a foreign address ahead of a community link
  // doesn't hide it.
  for (const piece of body.split(/\s+/)) {
    const target = readTarget(piece);
    if (target) return target;
  }
  return null;
}

function readTarget(piece: string): LinkOnlyTarget | null {
  const { url } = splitLinkToken(piece);
  // An empty address stays an empty text here and ends at the next check, like a link that leads
  // elsewhere.
  const link = url && readInAppLink(url);
  if (!link) return null;
  // Comes before the other kinds, since the place alone doesn't carry the message. A target
  // without a slug has no public address, so a deep link is built for it.
  const post = parsePostLinkTarget(link.url);
  if (post)
    return { kind: 'post', post, canonicalUrl: 'slug' in post ? post.canonicalUrl : buildMessageDeepLink(post) };
  if (link.place.type === 'invite') return { kind: 'invitation', canonicalUrl: link.url, code: link.place.code };
  const product = describePlace(link.place);
  return product.kind === 'unsupported' ? null : product;
}
