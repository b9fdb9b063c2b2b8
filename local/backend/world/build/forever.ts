import { time } from '../../core/schema.ts';

/** For people of the demo world: nobody at the keyboard, but around all the same. */
export const forever = time.parse('2099-01-01T00:00:00Z');
