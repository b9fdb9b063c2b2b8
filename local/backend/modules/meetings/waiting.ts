import type { Database } from '../../core/database.ts';
import { every, rpc } from '../../core/module.ts';
import { currentTime, fail, id, json, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { noteAnswered } from '../notifications/notifications.ts';
import { profiles } from '../people/profiles.ts';
import { isManager, type MeetingRole, meetingRole } from './participants.ts';
import { type MeetingRoom, meeting_rooms, requireRoom } from './rooms.ts';
import { liveSessionOf, type MeetingSession, meeting_sessions } from './sessions.ts';
import { tellManagers, tellRequester } from './waitingNotices.ts';

/** Somebody who asks to be let into a meeting. At most one for a person and session waits. */
export const meeting_waiting_entries = table(
  {
    id,
    room_id: uuid.refs('meeting_rooms', 'cascade'),
    session_id: uuid.refs('meeting_sessions', 'cascade'),
    user_id: uuid.refs('profiles', 'cascade'),
    display_name: text,
    requested_role: meetingRole,
    status: oneOf('waiting', 'admitted', 'denied', 'expired', 'cancelled').default('waiting'),
    request_message: text.default(''),
    invite_id: uuid.null,
    invited_by_user_id: uuid.null,
    requested_at: now,
    expires_at: time,
    resolved_at: time.null,
    resolved_by_user_id: uuid.null,
    denial_reason_code: text.null,
    decision_note: text.null,
    decision_metadata: json<Record<string, unknown>>().default(() => ({})),
    cancelled_at: time.null,
    host_notified_at: time.null,
    updated_at: now,
  },
  {
    read: (entry, who, db): boolean =>
      entry.user_id === who.uid || (who.uid !== null && managesRoom(db, entry.room_id, who.uid)),
  },
);
export type WaitingEntry = Row<typeof meeting_waiting_entries>;
type Status = WaitingEntry['status'];

const patienceMs = 15 * 60_000;
const longestMessage = 280;
const mostAtOnce = 5;

export function managesRoom(db: Database, room_id: string, user: string): boolean {
  const room = db(meeting_rooms).get(room_id);
  return room !== undefined && isManager(db, room, liveSessionOf(db, room_id), user);
}

/** A host let them in, and that still holds: also when they lose their connection. */
export const isAdmitted = (db: Database, session_id: string, user_id: string): boolean =>
  db(meeting_waiting_entries).has({ session_id, user_id, status: 'admitted' });

function resolve(db: Database, { id }: WaitingEntry, status: Status, by: string | null, note?: string | null) {
  const time = currentTime();
  const [entry] = db(meeting_waiting_entries).update(
    { id, status: 'waiting' },
    {
      status,
      resolved_at: time,
      resolved_by_user_id: by,
      denial_reason_code: status === 'denied' ? 'host_denied' : null,
      decision_note: note?.trim() || null,
      cancelled_at: status === 'cancelled' ? time : null,
      updated_at: time,
    },
  );
  if (!entry) return undefined;
  const { session_id: meeting_session_id, user_id: actor_id } = entry;
  noteAnswered(db, { notification_type: 'meeting_waiting_request', meeting_session_id, actor_id });
  if (status !== 'cancelled') tellRequester(db, entry);
  return entry;
}

/** Nobody waits for ever, nor for a meeting that is over. */
function expire(db: Database, room_id?: string): number {
  const time = currentTime();
  const waiting = db(meeting_waiting_entries).where({ status: 'waiting', ...(room_id && { room_id }) });
  const late = waiting.filter(
    ({ expires_at, session_id }) => expires_at <= time || db(meeting_sessions).get(session_id)?.status !== 'live',
  );
  for (const entry of late) resolve(db, entry, 'expired', null);
  return late.length;
}
export const expire_meeting_waiting_entries = rpc({ target_room_id: uuid.null }, ({ db }, { target_room_id }) =>
  expire(db, target_room_id ?? undefined),
);
export const expireWaiting = every(10_000, ({ db }) => void expire(db));

interface Asking {
  room: MeetingRoom;
  session: MeetingSession;
  user: string;
  role: MeetingRole;
  message?: string;
  invitation?: { id: string; invited_by_user_id: string } | undefined;
}

/** The person's open request, or a new one that the hosts are told of. */
export function askToComeIn(db: Database, { room, session, user, role, message = '', invitation }: Asking) {
  const place = { session_id: session.id, user_id: user };
  expire(db, room.id);
  const open = db(meeting_waiting_entries).find({ ...place, status: 'waiting' });
  if (open) return open;
  const earliest = new Date(Date.now() - 60_000).toISOString();
  const recent = db(meeting_waiting_entries).where({ user_id: user });
  if (recent.filter(entry => entry.requested_at > earliest).length >= mostAtOnce) fail('RATE_LIMITED');
  const entry = db(meeting_waiting_entries).insert({
    ...place,
    room_id: room.id,
    display_name: db(profiles).need(user).display_name,
    requested_role: role,
    request_message: message.trim().slice(0, longestMessage),
    invite_id: invitation?.id ?? null,
    invited_by_user_id: invitation?.invited_by_user_id ?? null,
    expires_at: new Date(Date.now() + patienceMs).toISOString(),
    host_notified_at: currentTime(),
  });
  tellManagers(db, room, session, entry);
  return entry;
}

export const get_my_meeting_waiting_entry = rpc(
  { target_room_id: uuid, target_session_id: uuid.null },
  ({ db, me: user_id }, { target_room_id: room_id, target_session_id }) => {
    expire(db, room_id);
    const match = { room_id, user_id, ...(target_session_id && { session_id: target_session_id }) };
    const [newest] = db(meeting_waiting_entries).page(match, {
      orderBy: 'requested_at',
      descending: true,
      limit: 1,
    });
    return newest ?? null;
  },
);

export const cancel_meeting_waiting_request = rpc({ target_entry_id: uuid }, ({ db, me }, { target_entry_id }) => {
  const entry = db(meeting_waiting_entries).find({ id: target_entry_id, user_id: me });
  return (entry && resolve(db, entry, 'cancelled', me)) ?? fail('MEETING_WAITING_NOT_FOUND');
});

export function requireManager(db: Database, user: string, room_id: string): void {
  requireRoom(db, room_id);
  if (!managesRoom(db, room_id, user)) fail('PERMISSION_DENIED', '42501');
}

export const waitingIn = (db: Database, room_id: string) =>
  db(meeting_waiting_entries)
    .where({ room_id, status: 'waiting' })
    .sort((one, other) => one.requested_at.localeCompare(other.requested_at));

export const list_meeting_waiting_entries = rpc({ target_room_id: uuid }, ({ db, me }, { target_room_id }) => {
  requireManager(db, me, target_room_id);
  expire(db, target_room_id);
  return waitingIn(db, target_room_id);
});

const decision = oneOf('admit', 'deny');
const outcomes = { admit: 'admitted', deny: 'denied' } as const;

export const resolve_meeting_waiting_entry = rpc(
  { target_entry_id: uuid, target_decision: decision, target_decision_note: text.null },
  ({ db, me }, { target_entry_id, target_decision, target_decision_note: note }) => {
    const entry = db(meeting_waiting_entries).get(target_entry_id) ?? fail('MEETING_WAITING_NOT_FOUND');
    requireManager(db, me, entry.room_id);
    expire(db, entry.room_id);
    return resolve(db, entry, outcomes[target_decision], me, note) ?? fail('MEETING_WAITING_NOT_FOUND');
  },
);

export const resolve_all_meeting_waiting = rpc(
  { target_room_id: uuid, target_decision: decision, target_decision_note: text.null },
  ({ db, me }, { target_room_id, target_decision, target_decision_note: note }) => {
    requireManager(db, me, target_room_id);
    expire(db, target_room_id);
    const entries = waitingIn(db, target_room_id).map(entry => resolve(db, entry, outcomes[target_decision], me, note));
    return { affected: entries.length, entries };
  },
);
