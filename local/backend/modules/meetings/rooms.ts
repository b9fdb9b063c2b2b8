import type { Database } from '../../core/database.ts';
import { bool, fail, id, int, json, list, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { canViewChannel, channels, isMember } from '../communities/communities.ts';

export const roomMode = oneOf('voice', 'meeting', 'stage');
export const joinPolicy = oneOf('open', 'members', 'invite_only', 'approval_required');

/** A standing room for meetings. Its voice channel shows it in the community's list of channels. */
export const meeting_rooms = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    channel_id: uuid.null.refs('channels', 'set null'),
    linked_chat_channel_id: uuid.null.refs('channels', 'set null'),
    /** Where only a thread of that channel belongs to the room. */
    linked_chat_thread_id: uuid.null.refs('message_threads', 'set null').beyond,
    title: text,
    description: text.default(''),
    mode: roomMode.default('meeting'),
    status: oneOf('scheduled', 'open', 'live', 'ended', 'cancelled', 'locked').default('open'),
    join_policy: joinPolicy.default('members'),
    capabilities: json<Record<string, boolean>>().default(() => ({})),
    waiting_room_enabled: bool.default(false),
    audience_mode: bool.default(false),
    max_participants: int.default(50),
    moderation_policy: json<Record<string, boolean>>().default(() => ({})),
    position: int.default(0),
    workspace: oneOf('voice_lounge', 'stage', 'meeting').default('meeting'),
    host_user_id: uuid.null.refs('profiles', 'set null'),
    cohost_user_ids: list(uuid).default(() => []),
    locked_at: time.null,
    scheduled_for: time.null.beyond,
    scheduled_end_at: time.null,
    event_id: uuid.null,
    reminder_policy: json<{ enabled: boolean; minutesBefore: number[] }>().null,
    /** Since when nobody can enter it any more; its past meetings stay in the history. */
    archived_at: time.null,
    created_at: now,
    updated_at: now,
  },
  { read: (room, who, db) => isMember(db, room.community_id, who.uid) },
);
export type MeetingRoom = Row<typeof meeting_rooms>;

const byPosition = (one: MeetingRoom, other: MeetingRoom) => one.position - other.position;

export const roomsOf = (db: Database, community_id: string): MeetingRoom[] =>
  db(meeting_rooms).where({ community_id, archived_at: null }).sort(byPosition);

/** A room is as open as the channel that leads to it. */
export const seesRoom = (db: Database, { channel_id }: MeetingRoom, user: string): boolean =>
  !channel_id || canViewChannel(db, db(channels).need(channel_id), user);

/** A room that is still there. */
export const requireRoom = (db: Database, id: string): MeetingRoom =>
  db(meeting_rooms).find({ id, archived_at: null }) ?? fail('MEETING_ROOM_NOT_FOUND');
