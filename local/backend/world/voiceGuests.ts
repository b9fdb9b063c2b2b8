/*
 * Works out which figures are present in which media room, keyed by room name. Live creators come
 * first, then the seats of broadcasts, the repair café, the group call and the meetings under way.
 * Both steps end in `Object.fromEntries`, where a later entry replaces an earlier one with the
 * same room, so order decides who sits there.
 */
import { join } from 'node:path';
import type { Figures } from '../../sfu/rooms/figures.ts';
import { roomOfGroupCall } from '../modules/voice/groupCalls.ts';
import { broadcastRoomOf, broadcasts } from './broadcasts.ts';
import { groupCall } from './build/addCalls.ts';
import { creators, personOf, streamIdOf } from './creators.ts';
import { meetingRooms } from './meetings.ts';
import { idOf, type PersonName, people } from './people.ts';
import { steadyId } from './steadyId.ts';

const seats: readonly (readonly [room: string, guests: readonly PersonName[]])[] = [
  ...broadcasts.map(plan => [broadcastRoomOf(plan), [plan.who]] as const),
  // In place of the one who is live there alone.
  [roomOf('repairCafe', 'Bench'), ['mira', 'oskar', 'noor', 'lena']],
  [roomOfGroupCall(groupCall), groupCall.people],
  ...meetingRooms.flatMap(({ title, now }) => (now ? [[`meeting:${steadyId(`meeting ${title}`)}`, now] as const] : [])),
];

const filmOf = (picture: string) => join(import.meta.dirname, `pictures/films/${picture}.webm`);

/** Each in a room of their own. */
const liveCreators: Figures = Object.fromEntries(
  creators.flatMap(plan => {
    // An empty list vanishes in `flatMap`, so creators who aren't live get no room.
    if (!plan.live) return [];
    const { id: identity, name } = personOf(plan);
    return [[`live-broadcast:${streamIdOf(plan.live)}`, [{ identity, name, film: filmOf(plan.live.picture) }]]];
  }),
);

/** Who sits in the voice rooms and meetings of the demo world whenever somebody looks in. */
export const voiceGuests: Figures = Object.fromEntries([
  ...Object.entries(liveCreators),
  ...seats.map(([room, guests]) => {
    const isGuest = ({ id }: { id: string }) => guests.some(key => idOf(key) === id);
    // Looked up by room and not by seat entry, so a broadcaster keeps the film even where a later
    // guest list has replaced the first.
    const live = broadcasts.find(plan => broadcastRoomOf(plan) === room);
    const shown = (id: string) => live && idOf(live.who) === id && { film: filmOf(live.picture) };
    // Figures follow the order of `people`, not of the guest list. Spreading the `false` or
    // `undefined` from `shown` adds nothing, which leaves the others without a film.
    const figures = people.filter(isGuest).map(({ id: identity, name }) => ({ identity, name, ...shown(identity) }));
    return [room, figures] as const;
  }),
]);

/**
 * The hashed words must match those the community and channel ids were made from, or the name
 * leads to a different room. The channel's words include the community, so equal channel names in
 * two communities stay apart.
 */
function roomOf(community: string, channel: string): string {
  return `community:${steadyId(`community ${community}`)}:voice:${steadyId(`channel ${community} ${channel}`)}`;
}
