import type { Services } from '../../core/module.ts';
import { canViewChannel, channels, isMember } from '../communities/communities.ts';
import { isRestricted } from '../communities/memberRestrictions.ts';
import { invitationOf, type MeetingInvite } from './invitations.ts';
import { isInside, isManager, participantOf } from './participants.ts';
import type { MeetingRoom } from './rooms.ts';
import { liveSessionOf, mediaRoomOf } from './sessions.ts';
import { isAdmitted } from './waiting.ts';

/** How early people may come to a planned meeting. */
const earlyMs = 15 * 60_000;

type Barrier = 'BLOCKED' | 'MEMBERSHIP_REQUIRED' | 'INVITE_REQUIRED' | 'LOCKED' | 'NOT_STARTED' | 'FULL';

export interface Admission {
  readonly disposition: 'direct' | 'waiting' | 'denied';
  /** "allowed" unless it's denied. */
  readonly reason: Barrier | 'allowed';
  /** Came by an invitation for guests. */
  readonly isGuest: boolean;
}

type Needs = Pick<Services, 'db' | 'mediaServer'>;

/** Why somebody may not enter a room, however they got there. */
function findBarrier(
  { db, mediaServer }: Needs,
  room: MeetingRoom,
  user_id: string,
  invitation: MeetingInvite | undefined,
): Barrier | undefined {
  const { id, community_id, scheduled_for, join_policy } = room;
  const place = { community_id, user_id };
  if (isRestricted(db, 'ban', place) || isRestricted(db, 'timeout', place)) return 'BLOCKED';
  const channel = room.channel_id ? db(channels).get(room.channel_id) : undefined;
  const seesRoom = isMember(db, community_id, user_id) && (!channel || canViewChannel(db, channel, user_id));
  const session = liveSessionOf(db, id);
  const isKnown = session !== undefined && isInside(db, session.id, user_id);
  if (!seesRoom && !invitation && !isKnown) return 'MEMBERSHIP_REQUIRED';
  if (isManager(db, room, session, user_id)) return undefined;
  if (join_policy === 'invite_only' && !invitation && !isKnown) return 'INVITE_REQUIRED';
  if (room.locked_at && !isKnown) return 'LOCKED';
  if (!session && scheduled_for && Date.parse(scheduled_for) - earlyMs > Date.now()) return 'NOT_STARTED';
  const guests = session ? (mediaServer?.listGuests(mediaRoomOf(session)) ?? []) : [];
  const isBack = guests.some(({ identity }) => identity === user_id);
  return guests.length >= room.max_participants && !isBack ? 'FULL' : undefined;
}

/** Whether somebody comes in at once, waits for a host, or doesn't come in at all. `offered` isn't redeemed yet. */
export function judgeAdmission(needs: Needs, room: MeetingRoom, user: string, offered?: MeetingInvite): Admission {
  const { db } = needs;
  const invitation = offered ?? invitationOf(db, room.id, user);
  const isGuest = invitation?.role === 'guest';
  const barrier = findBarrier(needs, room, user, invitation);
  if (barrier) return { disposition: 'denied', reason: barrier, isGuest };
  const session = liveSessionOf(db, room.id);
  // Whoever is inside needs a new credential every few minutes, whatever they are there by now.
  const isKnown = session && (isAdmitted(db, session.id, user) || isInside(db, session.id, user));
  const mayPass = isManager(db, room, session, user) || isKnown;
  // Whoever was removed asks to come back, in every room.
  const wasRemoved = session && participantOf(db, session.id, user)?.provider_presence === 'removed';
  const hasToWait = !mayPass && (room.waiting_room_enabled || wasRemoved);
  return { disposition: hasToWait ? 'waiting' : 'direct', reason: 'allowed', isGuest };
}
