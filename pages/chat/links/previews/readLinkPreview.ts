import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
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
type MediaCheck = (url: string) => boolean;

const failures: readonly unknown[] = ['UNKNOWN', 'UNAUTHORIZED', 'DELETED', 'UNSUPPORTED'];
const unknown: NoPreview = { classification: 'UNKNOWN' };

/** Reads what the backend answers about a link, and leaves out what isn't for everybody. */
export function readLinkPreview(reply: unknown, isOurMedia: MediaCheck): LinkPreviewResult {
  if (!isRecord(reply)) return { classification: 'UNAVAILABLE' };
  const { classification } = reply;
  if (classification === 'PROFILE') return readProfile(reply, isOurMedia) ?? unknown;
  if (classification === 'COMMUNITY') return readCommunity(reply, isOurMedia) ?? unknown;
  if (classification === 'EVENT') return readEvent(reply, isOurMedia) ?? unknown;
  return { classification: failures.includes(classification) ? classification : 'UNAVAILABLE' } as NoPreview;
}

function readProfile(reply: Reply, isOurMedia: MediaCheck): ProfilePreview | null {
  const [userId, displayName, handle] = [readText(reply.userId), readText(reply.displayName), readText(reply.handle)];
  if (!userId || !displayName || !handle) return null;
  const isPublic = reply.visibility === 'public';
  return {
    classification: 'PROFILE',
    userId,
    displayName,
    handle,
    avatarUrl: readMedia(reply.avatarUrl, isOurMedia),
    coverUrl: null,
    accentColor: /^#[\da-f]{6}$/i.exec(readText(reply.accentColor) ?? '')?.[0] ?? null,
    shortTitle: isPublic ? readText(reply.shortTitle) : null,
    followerCount: isPublic ? readNumber(reply.followerCount) : null,
    visibility: isPublic ? 'public' : 'private',
    redirected: reply.redirected === true,
    canonicalUrl: readText(reply.canonicalUrl) ?? buildPublicUrl({ kind: 'profile', handle }),
  };
}

function readPlace(reply: Reply, isOurMedia: MediaCheck) {
  const isPublic = reply.visibility === 'public';
  const isInvite = reply.privacyLabel === 'invite';
  return {
    communityId: readText(reply.communityId) ?? '',
    iconUrl: readMedia(reply.iconUrl, isOurMedia),
    visibility: isPublic ? 'public' : reply.visibility === 'secret' ? 'secret' : 'private',
    privacyLabel: isInvite ? 'invite' : isPublic ? 'public' : 'private',
    canonicalUrl: readText(reply.canonicalUrl) ?? serviceWebOrigin,
    redirected: reply.redirected === true,
  } as const;
}

function readCommunity(reply: Reply, isOurMedia: MediaCheck): CommunityPreview | null {
  const place = readPlace(reply, isOurMedia);
  const name = readText(reply.name);
  if (!place.communityId || !name) return null;
  const open = place.visibility === 'public' ? reply : {};
  return {
    classification: 'COMMUNITY',
    ...place,
    name,
    description: readText(open.description),
    memberCount: readNumber(open.memberCount),
    onlineCount: readNumber(open.onlineCount),
    mutuals: readMembers(open.mutuals, isOurMedia),
    mutualCount: readNumber(open.mutualCount) ?? 0,
    onlineMembers: readMembers(open.onlineMembers, isOurMedia),
    cta: (['go', 'join', 'invite'] as const).find(word => word === reply.cta) ?? 'request',
  };
}

function readEvent(reply: Reply, isOurMedia: MediaCheck): EventPreview | null {
  const place = readPlace(reply, isOurMedia);
  const [eventId, title] = [readText(reply.eventId), readText(reply.title)];
  if (!place.communityId || !eventId || !title) return null;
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

function readMembers(value: unknown, isOurMedia: MediaCheck): PreviewMember[] {
  if (!Array.isArray(value)) return [];
  return value.filter(isRecord).flatMap(person => {
    const [userId, displayName] = [readText(person.userId), readText(person.displayName)];
    if (!userId || !displayName) return [];
    const initials = readText(person.initials) ?? [...displayName][0]!.toUpperCase();
    return { userId, displayName, avatarUrl: readMedia(person.avatarUrl, isOurMedia), initials };
  });
}

const readText = (value: unknown): string | null => (typeof value === 'string' && value.trim()) || null;
const readNumber = (value: unknown): number | null => (typeof value === 'number' && value >= 0 ? value : null);

function readMedia(value: unknown, isOurMedia: MediaCheck): string | null {
  const url = readText(value);
  return url && isOurMedia(url) ? url : null;
}
