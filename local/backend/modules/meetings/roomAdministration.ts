import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, int, json, oneOf, text, uuid } from '../../core/schema.ts';
import { channel_categories, channels, isMember, may } from '../communities/communities.ts';
import { move } from '../communities/order.ts';
import { meeting_session_participants } from './participants.ts';
import { joinPolicy, type MeetingRoom, meeting_rooms, requireRoom, roomMode, roomsOf, seesRoom } from './rooms.ts';
import { endSession, liveSessionOf, moveSession } from './sessions.ts';
import { managesRoom, waitingIn } from './waiting.ts';

/** A session without people is only somebody who has looked in. */
function whoIsIn(db: Database, room_id: string) {
  const session = liveSessionOf(db, room_id);
  const inside = { session_id: session?.id ?? '', provider_presence: 'connected' } as const;
  return session ? db(meeting_session_participants).where(inside) : [];
}

/** Its hosts see from outside whether anybody waits. */
function describe(db: Database, room: MeetingRoom, user: string) {
  const has_waiting = managesRoom(db, room.id, user) && waitingIn(db, room.id).length > 0;
  return { ...room, active_session_count: whoIsIn(db, room.id).length ? 1 : 0, ...beyond({ has_waiting }) };
}

export const list_community_meeting_rooms = rpc(
  { target_community_id: uuid },
  ({ db, me }, { target_community_id: community_id }) => {
    if (!isMember(db, community_id, me)) fail('PERMISSION_DENIED', '42501');
    return roomsOf(db, community_id)
      .filter(room => seesRoom(db, room, me))
      .map(room => describe(db, room, me));
  },
);

const details = {
  room_name: text,
  room_description: text,
  room_mode: roomMode,
  room_capabilities: json<Record<string, boolean>>(),
  room_waiting_enabled: bool,
  room_audience_mode: bool,
  room_join_policy: joinPolicy,
  room_participant_limit: int,
  room_chat_channel_id: uuid.null,
  room_moderation_policy: json<Record<string, boolean>>(),
};
type Details = { [Name in keyof typeof details]: ReturnType<(typeof details)[Name]['parse']> };

const workspaces = { voice: 'voice_lounge', meeting: 'meeting', stage: 'stage' } as const;

function readDetails(db: Database, community_id: string, given: Details) {
  const title = given.room_name.trim();
  const description = given.room_description.trim();
  const { room_mode: mode, room_participant_limit: max_participants, room_chat_channel_id } = given;
  if (!title || title.length > 120 || description.length > 2000) fail('MEETING_ROOM_INVALID', '23514');
  if (max_participants < 2 || max_participants > 1000) fail('MEETING_ROOM_INVALID', '23514');
  if (room_chat_channel_id && !db(channels).has({ id: room_chat_channel_id, community_id })) fail('CHANNEL_NOT_FOUND');
  return {
    title,
    description,
    mode,
    max_participants,
    workspace: workspaces[mode],
    linked_chat_channel_id: room_chat_channel_id,
    capabilities: { ...given.room_capabilities, ...(mode === 'voice' && { canPublishVideo: false }) },
    moderation_policy: given.room_moderation_policy,
    join_policy: given.room_join_policy,
    waiting_room_enabled: given.room_waiting_enabled || given.room_join_policy === 'approval_required',
    audience_mode: given.room_audience_mode && mode === 'stage',
    updated_at: currentTime(),
  };
}

export const create_community_meeting_room = rpc(
  { target_community_id: uuid, target_category_id: uuid.null, ...details },
  ({ db, me }, { target_community_id: community_id, target_category_id: category_id, ...given }) => {
    if (!may(db, me, 'createMeeting', { community_id })) fail('PERMISSION_DENIED', '42501');
    if (category_id && !db(channel_categories).has({ id: category_id, community_id })) fail('CATEGORY_NOT_FOUND');
    const room = readDetails(db, community_id, given);
    const place = { community_id, category_id };
    const { id: channel_id } = db(channels).insert({
      ...place,
      name: room.title.slice(0, 80),
      type: 'voice',
      position: db(channels).where(place).length,
    });
    const position = roomsOf(db, community_id).length;
    return describe(db, db(meeting_rooms).insert({ ...room, community_id, channel_id, position }), me);
  },
);

function requireManaged(db: Database, user: string, room_id: string): MeetingRoom {
  const room = requireRoom(db, room_id);
  return may(db, user, 'manageMeeting', room) ? room : fail('PERMISSION_DENIED', '42501');
}

export const update_community_meeting_room = rpc(
  { target_room_id: uuid, ...details },
  ({ db, me }, { target_room_id, ...given }) => {
    const { id, community_id, channel_id } = requireManaged(db, me, target_room_id);
    const changes = readDetails(db, community_id, given);
    if (channel_id) db(channels).update({ id: channel_id }, { name: changes.title.slice(0, 80) });
    return describe(db, db(meeting_rooms).update({ id }, changes)[0]!, me);
  },
);

export const archive_community_meeting_room = rpc(
  {
    target_room_id: uuid,
    confirmation_title: text,
    active_policy: oneOf('deny', 'end', 'transfer'),
    replacement_room_id: uuid.null,
  },
  (ctx, { target_room_id, confirmation_title, active_policy, replacement_room_id }) => {
    const { db, me } = ctx;
    const { id, title, community_id, channel_id } = requireManaged(db, me, target_room_id);
    if (confirmation_title.trim() !== title) fail('MEETING_ROOM_CONFIRMATION');
    const session = liveSessionOf(db, id);
    if (whoIsIn(db, id).length && active_policy === 'deny') fail('MEETING_ROOM_ACTIVE');
    if (session && active_policy !== 'transfer') endSession(ctx, session);
    if (session && active_policy === 'transfer') {
      const next = requireRoom(db, replacement_room_id ?? fail('MEETING_ROOM_NOT_FOUND'));
      if (next.id === id || next.community_id !== community_id) fail('MEETING_ROOM_NOT_FOUND');
      moveSession(db, session, next);
    }
    db(meeting_rooms).update({ id }, { archived_at: currentTime(), status: 'cancelled' });
    if (channel_id) db(channels).delete({ id: channel_id });
    for (const [position, room] of roomsOf(db, community_id).entries()) {
      db(meeting_rooms).update({ id: room.id }, { position });
    }
    return true;
  },
);

export const move_community_meeting_room = rpc(
  { target_room_id: uuid, move_direction: oneOf('up', 'down') },
  ({ db, me }, { target_room_id, move_direction }) => {
    const { id, community_id, position: before } = requireManaged(db, me, target_room_id);
    for (const [position, room] of move(roomsOf(db, community_id), id, move_direction)) {
      db(meeting_rooms).update({ id: room }, { position });
    }
    return db(meeting_rooms).need(id).position !== before;
  },
);
