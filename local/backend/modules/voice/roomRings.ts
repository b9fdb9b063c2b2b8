import type { Database } from '../../core/database.ts';
import { every } from '../../core/module.ts';
import { currentTime, id, now, oneOf, type Row, table, time, uuid } from '../../core/schema.ts';

/** Somebody in a voice room asks somebody else to come in. Only the two ever hear of it. */
export const room_rings = table(
  {
    id,
    channel_id: uuid.refs('channels', 'cascade'),
    created_by: uuid.refs('profiles', 'cascade'),
    invitee_id: uuid.refs('profiles', 'cascade'),
    status: oneOf('ringing', 'accepted', 'declined', 'canceled', 'timeout').default('ringing'),
    created_at: now,
    expires_at: time,
  },
  { read: (ring, who) => ring.created_by === who.uid || ring.invitee_id === who.uid },
);

export const roomRingsOf = (db: Database, user: string): Row<typeof room_rings>[] => [
  ...db(room_rings).where({ created_by: user }),
  ...db(room_rings).where({ invitee_id: user }),
];

/** Whoever rings, or is rung, can't be rung by somebody else meanwhile. */
export const isRingingAbout = (db: Database, user: string): boolean =>
  roomRingsOf(db, user).some(({ status }) => status === 'ringing');

const keptMs = 60_000;

/** Nobody rings for ever, and nobody asks later who once rang. */
export const endRoomRings = every(1_000, ({ db }) => {
  const [time, past] = [currentTime(), new Date(Date.now() - keptMs).toISOString()];
  for (const { id, status, expires_at } of db(room_rings).where({})) {
    if (expires_at < past) db(room_rings).delete({ id });
    else if (status === 'ringing' && expires_at < time) db(room_rings).update({ id }, { status: 'timeout' });
  }
});
