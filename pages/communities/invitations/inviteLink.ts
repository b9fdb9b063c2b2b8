import { type InAppLink, readInAppLink } from '#chat/links/inAppLink.ts';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';

/** What stands around a link in a sentence. */
const punctuation = /^[("'<«„“]+|[)"'>»“”.,;:!?…]+$/g;

type WayIn = Extract<PlaceLink, { type: 'invite' | 'publicAddress' }>;

const readWords = (text: string) =>
  text
    .trim()
    .replace(/\s*\/\s*/g, '/')
    .split(/\s+/)
    .map(word => word.replaceAll(punctuation, ''));

const readLink = (word: string) => readInAppLink(word) ?? readInAppLink(word.toLowerCase());

/**
 * Where it leads what somebody was sent and types or pastes: a bare code, a link or an address with or without its
 * scheme, or a sentence with one of them in it.
 */
export function readWayIn(text: string): WayIn | null {
  const words = readWords(text);
  const ways = words.flatMap(word => {
    const place = readLink(word)?.place;
    return place?.type === 'invite' || place?.type === 'publicAddress' ? [place] : [];
  });
  // A sentence may name the community's address as well.
  const way = ways.find(({ type }) => type === 'invite') ?? ways[0];
  if (way) return way.type === 'invite' && !isCode(way.code) ? null : way;
  const [code = ''] = words;
  return words.length === 1 && isCode(code) ? { type: 'invite', code } : null;
}

/** The link to the meeting that somebody was invited to: it looks like any other invitation. */
export const findMeetingLink = (text: string): InAppLink | undefined =>
  readWords(text)
    .flatMap(word => readLink(word) ?? [])
    .find(({ place }) => place.type === 'meeting');

const isCode = (text: string) => /^[\w-]{8,64}$/.test(text);

export function readInviteCode(text: string): string | null {
  const way = readWayIn(text);
  return way?.type === 'invite' ? way.code : null;
}

export const getInviteLink = (code: string): string =>
  `${isWebRuntime() ? `${serviceWebOrigin}/` : 'zuvan://'}invite/${code}`;

/** The link that leads there. */
export const buildWayIn = (way: WayIn): string => {
  if (way.type === 'invite') return getInviteLink(way.code);
  const { communitySlug, eventSlug } = way;
  return buildPublicUrl(eventSlug ? { kind: 'event', communitySlug, eventSlug } : { kind: 'community', communitySlug });
};
