import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { every } from '../../core/module.ts';
import { currentTime, id, now, oneOf, type Row, table, time, uuid } from '../../core/schema.ts';
import { channels } from '../communities/communities.ts';
import { notify } from '../notifications/notifications.ts';
import { profiles } from '../people/profiles.ts';
import { roomOfChannel } from './voiceChannels.ts';

/** Somebody in a voice room asks somebody else to come in. Only the two ever hear of it. */
export const room_rings = beyond(
  table(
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
  ),
);

export const roomRingsOf = (db: Database, user: string): Row<typeof room_rings>[] => [
  ...db(room_rings).where({ created_by: user }),
  ...db(room_rings).where({ invitee_id: user }),
];

/** Whoever rings, or is rung, can't be rung by somebody else meanwhile. */
export const isRingingAbout = (db: Database, user: string): boolean =>
  roomRingsOf(db, user).some(({ status }) => status === 'ringing');

const keptMs = 60_000;

/** Nobody rings for ever or for a room that they have left, and nobody asks later who once rang. */
export const endRoomRings = every(1_000, ({ db, mediaServer }) => {
  const [time, past] = [currentTime(), new Date(Date.now() - keptMs).toISOString()];
  const hasLeft = ({ channel_id, created_by }: Row<typeof room_rings>) =>
    mediaServer
      ?.listGuests(roomOfChannel(db(channels).need(channel_id)))
      .every(({ identity }) => identity !== created_by);
  for (const ring of db(room_rings).where({})) {
    const { id, status, expires_at } = ring;
    if (expires_at < past) db(room_rings).delete({ id });
    else if (status === 'ringing' && (expires_at < time || hasLeft(ring))) {
      db(room_rings).update({ id }, { status: expires_at < time ? 'timeout' : 'canceled' });
      tellOfMissedRing(db, ring);
    }
  }
});

export function tellOfMissedRing(
  db: Database,
  { id, channel_id, created_by, invitee_id }: Row<typeof room_rings>,
): void {
  const { community_id, name } = db(channels).need(channel_id);
  const caller = db(profiles).need(created_by).display_name;
  const preview = 'Missed voice call';
  notify(db, {
    recipient_id: invitee_id,
    actor_id: created_by,
    notification_type: 'missed_call',
    category: 'system',
    title: caller,
    preview,
    context_kind: 'channel',
    context_label: name,
    community_id,
    channel_id,
    deep_link: `zuvan://community/${community_id}/channel/${channel_id}`,
    source_event_id: `room-ring:${id}`,
    resource_id: channel_id,
    safe_metadata: { actor_display_name: caller, actor_user_id: created_by, message_preview: preview },
  });
}
