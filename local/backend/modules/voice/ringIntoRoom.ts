import { beyond } from '../../core/beyond.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { fail, oneOf, uuid } from '../../core/schema.ts';
import { channels, communities } from '../communities/communities.ts';
import { profiles } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { room_rings, roomRingsOf, tellOfMissedRing } from './roomRings.ts';
import { findBarrier, roomOfChannel } from './voiceChannels.ts';

const ringingMs = 30_000;

/** The newest first. Names come from the records: nobody rings under another name. */
function listRings({ db, me }: Pick<Ctx, 'db' | 'me'>) {
  const personOf = (user: string) => {
    const { id, display_name, avatar_url } = db(profiles).need(user);
    return { id, display_name, avatar_url };
  };
  return roomRingsOf(db, me)
    .sort((one, other) => other.created_at.localeCompare(one.created_at))
    .map(({ created_by, invitee_id, ...ring }) => {
      const { community_id, name: channel_name } = db(channels).need(ring.channel_id);
      const community_name = db(communities).need(community_id).name;
      const people = { caller: personOf(created_by), invitee: personOf(invitee_id) };
      return { ...ring, community_id, community_name, channel_name, ...people };
    });
}

export const list_room_rings = beyond(rpc({}, listRings));

export const ring_into_room = beyond(
  rpc({ target_channel_id: uuid, target_user_id: uuid }, (ctx, args) => {
    const { db, me, mediaServer } = ctx;
    const { target_channel_id: channel_id, target_user_id: invitee_id } = args;
    const channel = db(channels).get(channel_id);
    const guests = channel && mediaServer?.listGuests(roomOfChannel(channel));
    const isOutside = guests?.every(({ identity }) => identity !== me);
    const mayRing =
      !isOutside &&
      channel?.type === 'voice' &&
      invitee_id !== me &&
      !areApart(db, me, invitee_id) &&
      ![me, invitee_id].some(user => findBarrier(db, channel, user));
    // One answer for all reasons: nobody learns by ringing that they were blocked.
    if (!mayRing) fail('ROOM_RING_DENIED', '42501');
    // Whoever is in a call can still be asked to come along, but only by one person at a time.
    const ring = db(room_rings).find({ invitee_id, status: 'ringing' });
    if (ring?.created_by === me && ring.channel_id === channel_id) return listRings(ctx);
    if (ring) fail('DM_CALL_BUSY');
    const expires_at = new Date(Date.now() + ringingMs).toISOString();
    db(room_rings).insert({ channel_id, created_by: me, invitee_id, expires_at });
    return listRings(ctx);
  }),
);

export const answer_room_ring = beyond(
  rpc(
    { target_ring_id: uuid, target_response: oneOf('accepted', 'declined') },
    (ctx, { target_ring_id: id, target_response: status }) => {
      const answered = ctx.db(room_rings).update({ id, invitee_id: ctx.me, status: 'ringing' }, { status });
      return answered.length ? listRings(ctx) : fail('ROOM_RING_OVER');
    },
  ),
);

/** Changes nothing once it was answered: the list then says how. */
export const cancel_room_ring = beyond(
  rpc({ target_ring_id: uuid }, (ctx, { target_ring_id: id }) => {
    const canceled = ctx.db(room_rings).update({ id, created_by: ctx.me, status: 'ringing' }, { status: 'canceled' });
    for (const ring of canceled) tellOfMissedRing(ctx.db, ring);
    return listRings(ctx);
  }),
);
