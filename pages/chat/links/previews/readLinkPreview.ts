/*
 * Turns an untyped backend reply about a link into a typed preview of a profile, a community or an
 * event. The classification picks the reader, which takes each field through small helpers that
 * give null for values of the wrong kind. A reply that lacks what its card can't do without
 * becomes UNKNOWN, while one that can't be understood at all becomes UNAVAILABLE. Details that
 * belong to public places or people are left out unless the visibility is exactly "public", even
 * when the backend sends them.
 */
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type {
  CommunityPreview,
  EventPreview,
  LinkPreviewResult,
  NoPreview,
  PreviewMember,
  ProfilePreview,
} from '../linkPreview.ts';

type Reply = Record<string, unknown>;
interface Surroundings {
  /** The link that was asked about. */
  readonly url: string;
  /**
   * Decides which picture addresses may be used; for the others readMedia gives null.
   */
  readonly isOurMedia: (url: string) => boolean;
}

/**
 * Typed as unknown so that includes accepts whatever the reply holds, including values that aren't
 * text.
 */
const failures: readonly unknown[] = ['UNKNOWN', 'UNAUTHORIZED', 'DELETED', 'UNSUPPORTED'];
const unknown: NoPreview = { classification: 'UNKNOWN' };

/** Reads what the backend answers about a link, and leaves out what isn't for everybody. */
export function readLinkPreview(reply: unknown, asked: Surroundings): LinkPreviewResult {
  if (!isRecord(reply)) return { classification: 'UNAVAILABLE' };
  const { classification } = reply;
  if (classification === 'PROFILE') return readProfile(reply, asked) ?? unknown;
  if (classification === 'COMMUNITY') return readCommunity(reply, asked) ?? unknown;
  if (classification === 'EVENT') return readEvent(reply, asked) ?? unknown;
  // A listed failure is passed on as it came. A classification that is missing or new becomes
  // UNAVAILABLE.
  return { classification: failures.includes(classification) ? classification : 'UNAVAILABLE' } as NoPreview;
}

/**
 * Needs an id, a name and a handle. The picture and the accent colour are read for private
 * profiles too, but the short title and follower count are not. A colour takes six hex digits:
 * "#a1B2c3" is kept, "#abc" gives null.
 */
function readProfile(reply: Reply, asked: Surroundings): ProfilePreview | null {
  const [userId, displayName, handle] = [readText(reply.userId), readText(reply.displayName), readText(reply.handle)];
  if (!userId || !displayName || !handle) return null;
  const isPublic = reply.visibility === 'public';
  return {
    classification: 'PROFILE',
    userId,
    displayName,
    handle,
    avatarUrl: readMedia(reply.avatarUrl, asked),
    coverUrl: null,
    accentColor: /^#[\da-f]{6}$/i.exec(readText(reply.accentColor) ?? '')?.[0] ?? null,
    shortTitle: isPublic ? readText(reply.shortTitle) : null,
    followerCount: isPublic ? readNumber(reply.followerCount) : null,
    visibility: isPublic ? 'public' : 'private',
    redirected: reply.redirected === true,
    canonicalUrl: readText(reply.canonicalUrl) ?? buildPublicUrl({ kind: 'profile', handle }),
  };
}

/**
 * Reads what communities and events share. Visibility and label are worked out separately: a
 * secret place gets the label "private", and a public one reached by invitation keeps the
 * visibility "public" with the label "invite". A missing id becomes an empty text, which both
 * callers refuse.
 */
function readPlace(reply: Reply, asked: Surroundings) {
  const isPublic = reply.visibility === 'public';
  const isInvite = reply.privacyLabel === 'invite';
  return {
    communityId: readText(reply.communityId) ?? '',
    iconUrl: readMedia(reply.iconUrl, asked),
    visibility: isPublic ? 'public' : reply.visibility === 'secret' ? 'secret' : 'private',
    privacyLabel: isInvite ? 'invite' : isPublic ? 'public' : 'private',
    canonicalUrl: readText(reply.canonicalUrl) ?? asked.url,
    redirected: reply.redirected === true,
  } as const;
}

function readCommunity(reply: Reply, asked: Surroundings): CommunityPreview | null {
  const place = readPlace(reply, asked);
  const name = readText(reply.name);
  if (!place.communityId || !name) return null;
  // With an empty record in place of the reply, the reads below give null, empty lists and a
  // mutual count of 0, so no field needs a check of its own.
  const open = place.visibility === 'public' ? reply : {};
  return {
    classification: 'COMMUNITY',
    ...place,
    name,
    description: readText(open.description),
    memberCount: readNumber(open.memberCount),
    onlineCount: readNumber(open.onlineCount),
    mutuals: readMembers(open.mutuals, asked),
    mutualCount: readNumber(open.mutualCount) ?? 0,
    onlineMembers: readMembers(open.onlineMembers, asked),
    cta: (['go', 'join', 'invite'] as const).find(word => word === reply.cta) ?? 'request',
  };
}

function readEvent(reply: Reply, asked: Surroundings): EventPreview | null {
  const place = readPlace(reply, asked);
  const [eventId, title] = [readText(reply.eventId), readText(reply.title)];
  if (!place.communityId || !eventId || !title) return null;
  // Title and community name are read from the reply itself and so remain for a private event;
  // times, state and context are read from here and become null.
  const open = place.visibility === 'public' ? reply : {};
  return {
    classification: 'EVENT',
    ...place,
    eventId,
    title,
    communityName: readText(reply.communityName) ?? '',
    startsAt: readText(open.startsAt),
    endsAt: readText(open.endsAt),
    eventState: (['live', 'ended', 'upcoming'] as const).find(word => word === open.eventState) ?? null,
    context: readText(open.context),
  };
}

function readMembers(value: unknown, asked: Surroundings): PreviewMember[] {
  if (!Array.isArray(value)) return [];
  // Somebody without an id or a name is left out, and the others keep their order.
  return value.filter(isRecord).flatMap(person => {
    const [userId, displayName] = [readText(person.userId), readText(person.displayName)];
    if (!userId || !displayName) return [];
    // Spreading splits by code points, so a first character outside the basic plane isn't cut in
    // half. The name isn't empty here, so there is a first one.
    const initials = readText(person.initials) ?? [...displayName][0]!.toUpperCase();
    return { userId, displayName, avatarUrl: readMedia(person.avatarUrl, asked), initials };
  });
}

/**
 * Gives the trimmed text: " Ada " becomes "Ada", and blanks alone become null.
 */
const readText = (value: unknown): string | null => (typeof value === 'string' && value.trim()) || null;
/**
 * Zero is kept as a real count; negative numbers and NaN fail the comparison and become null.
 */
const readNumber = (value: unknown): number | null => (typeof value === 'number' && value >= 0 ? value : null);

function readMedia(value: unknown, { isOurMedia }: Surroundings): string | null {
  const url = readText(value);
  return url && isOurMedia(url) ? url : null;
}
