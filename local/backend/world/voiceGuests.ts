import type { Figures } from '../../sfu/rooms/figures.ts';
import { idOf, people } from './people.ts';
import { steadyId } from './steadyId.ts';

const seats = {
  'repairCafe Bench': ['mira', 'oskar', 'noor', 'lena'],
} as const;

/** Who sits in the voice rooms of the demo world whenever somebody looks in. */
export const voiceGuests: Figures = Object.fromEntries(
  Object.entries(seats).map(([place, guests]) => {
    const community = steadyId(`community ${place.split(' ')[0]}`);
    const room = `community:${community}:voice:${steadyId(`channel ${place}`)}`;
    return [
      room,
      people
        .filter(({ id }) => guests.some(key => idOf(key) === id))
        .map(({ id: identity, name }) => ({ identity, name })),
    ];
  }),
);
