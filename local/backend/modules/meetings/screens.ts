import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, int, type Row, table, time, uuid } from '../../core/schema.ts';
import { requireInside } from './inside.ts';
import { participantOf } from './participants.ts';
import { mediaRoomOf } from './sessions.ts';

/** Each session has one place for a shared screen. Nobody keeps it beyond their stay. */
export const meeting_screen_leases = table({
  session_id: uuid.pk.refs('meeting_sessions', 'cascade'),
  user_id: uuid.refs('profiles', 'cascade'),
  /** Whether the media server takes the screen by now. */
  is_granted: bool.default(false),
  expires_at: time,
});

export const screenOf = (db: Database, session_id: string, user_id: string) =>
  db(meeting_screen_leases)
    .where({ session_id, user_id })
    .find(({ expires_at }) => expires_at > currentTime());

export const freeScreen = (db: Database, session_id: string, user_id: string): boolean =>
  db(meeting_screen_leases).delete({ session_id, user_id }).length > 0;

const meeting = { target_room_id: uuid, target_session_id: uuid };

export const claim_meeting_screen_share = rpc(
  { ...meeting, target_lease_seconds: int },
  ({ db, me: user_id, mediaServer }, { target_room_id, target_session_id, target_lease_seconds }) => {
    const { session, rights } = requireInside(db, target_room_id, target_session_id, user_id);
    if (!rights.canPublishScreen) fail('FORBIDDEN', '42501');
    const held = db(meeting_screen_leases).get(session.id);
    const isOther = held && held.user_id !== user_id && held.expires_at > currentTime();
    const guests = mediaServer?.listGuests(mediaRoomOf(session)) ?? [];
    const isThere = ({ user_id: owner }: Row<typeof meeting_screen_leases>) =>
      guests.some(({ identity }) => identity === owner) ||
      participantOf(db, session.id, owner)?.provider_presence === 'joining';
    // Whoever vanished with their screen is missed a moment later.
    if (isOther && isThere(held)) fail('CONFLICT');
    const expires_at = new Date(Date.now() + Math.min(7200, target_lease_seconds) * 1000).toISOString();
    db(meeting_screen_leases).upsert({ session_id: session.id, user_id, expires_at });
    return true;
  },
);

export const release_meeting_screen_share = rpc(meeting, ({ db, me }, { target_session_id }) =>
  freeScreen(db, target_session_id, me),
);
