import { serverClock } from '#core/backend/serverClock.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isMeetingRole, type MeetingRole } from '../model/roles.ts';

const statuses = ['active', 'accepted', 'declined', 'revoked', 'expired'] as const;

/** A link into one room, as its hosts see it later. The token itself was shown once. */
export interface MeetingInviteRecord {
  readonly id: string;
  readonly role: MeetingRole;
  readonly status: (typeof statuses)[number];
  readonly tokenHint: string;
  readonly maxUses: number;
  readonly useCount: number;
  readonly expiresAt: string;
}

export function readMeetingInvite(reply: unknown): MeetingInviteRecord | undefined {
  if (!isRecord(reply)) return undefined;
  const { id, role, expiresAt, tokenHint, maxUses, useCount } = reply;
  const status = statuses.find(word => word === reply.status);
  if (typeof id !== 'string' || typeof expiresAt !== 'string' || !isMeetingRole(role) || !status) return undefined;
  return {
    id,
    role,
    status,
    expiresAt,
    tokenHint: typeof tokenHint === 'string' ? tokenHint : '',
    maxUses: Number(maxUses) || 1,
    useCount: Number(useCount) || 0,
  };
}

export interface MeetingInviteRequest {
  readonly roomId: string;
  readonly communityId: string;
  /** The meeting that goes on there. */
  readonly sessionId?: string | undefined;
  /** Guests may come in, listen and write, and only to this meeting. */
  readonly isForGuests: boolean;
  readonly maxUses: number;
  readonly expiresAt: string;
}

const shortestMs = 5 * 60_000;
const longestMs = 30 * 24 * 3_600_000;
const identifier = /^[\w-]{1,128}$/;
export const mostUses = 100;

export function isInvitePossible(
  { roomId, communityId, maxUses, expiresAt }: MeetingInviteRequest,
  now = serverClock.now(),
): boolean {
  const lasts = Date.parse(expiresAt) - now;
  const isLimited = Number.isInteger(maxUses) && maxUses >= 1 && maxUses <= mostUses;
  return (
    [roomId, communityId].every(id => identifier.test(id)) && isLimited && lasts > shortestMs && lasts <= longestMs
  );
}

interface ChatLink {
  readonly communityId: string;
  readonly channelId: string;
  readonly roomId: string;
  readonly sessionId: string | null;
}

/** To what is written beside a meeting, or to one message there. */
export function writeChatLink({ sessionId, ...place }: ChatLink, messageId?: string): string {
  const message = messageId === undefined ? '' : `/message/${encodeURIComponent(messageId)}`;
  return `${writeMeetingLink({ ...place, ...(sessionId && { sessionId }) })}/chat${message}`;
}

/** Whoever follows it comes into the meeting that goes on by then. A session names the one where the link was copied. */
export function writeMeetingLink(
  place: { communityId: string; channelId?: string | null; roomId: string; sessionId?: string },
  inviteToken?: string,
): string {
  const { communityId, channelId, roomId, sessionId } = place;
  const channel = channelId ? `/channel/${encodeURIComponent(channelId)}` : '';
  const session = sessionId === undefined ? '' : `/session/${encodeURIComponent(sessionId)}`;
  const invite = inviteToken === undefined ? '' : `?invite=${inviteToken}`;
  return `zuvan://meeting/${encodeURIComponent(communityId)}${channel}/room/${encodeURIComponent(roomId)}${session}${invite}`;
}
