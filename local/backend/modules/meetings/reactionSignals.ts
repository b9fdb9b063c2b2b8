import { every, rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, oneOf, table, time, uuid } from '../../core/schema.ts';
import { requireInside } from './inside.ts';
import { isInside } from './participants.ts';

const kind = oneOf('thumbs_up', 'heart', 'celebrate', 'laugh', 'surprised', 'clap');

/** What people send across a meeting without a word. It is gone after some seconds. */
export const meeting_reaction_signals = table(
  {
    id,
    room_id: uuid,
    session_id: uuid.refs('meeting_sessions', 'cascade'),
    user_id: uuid.refs('profiles', 'cascade'),
    kind,
    created_at: now,
    expires_at: time,
  },
  { read: (reaction, who, db) => isInside(db, reaction.session_id, who.uid) },
);

const shownMs = 5_000;
const mostAtOnce = 5;
const atOnceMs = 2_000;

export const send_meeting_reaction = rpc(
  { target_room_id: uuid, target_session_id: uuid, target_event_id: uuid, target_kind: kind },
  ({ db, me: user_id }, args) => {
    const { session, room } = requireInside(db, args.target_room_id, args.target_session_id, user_id);
    const known = db(meeting_reaction_signals).find({ id: args.target_event_id, user_id });
    if (known) return known;
    if (room.capabilities.canReact === false) fail('MEETING_FORBIDDEN', '42501');
    const earliest = new Date(Date.now() - atOnceMs).toISOString();
    const recent = db(meeting_reaction_signals).where({ session_id: session.id, user_id });
    if (recent.filter(({ created_at }) => created_at > earliest).length >= mostAtOnce) fail('RATE_LIMITED');
    return db(meeting_reaction_signals).insert({
      id: args.target_event_id,
      room_id: room.id,
      session_id: session.id,
      user_id,
      kind: args.target_kind,
      expires_at: new Date(Date.now() + shownMs).toISOString(),
    });
  },
);

export const forgetReactions = every(10_000, ({ db }) => {
  const time = currentTime();
  db(meeting_reaction_signals).delete(({ expires_at }) => expires_at < time);
});
