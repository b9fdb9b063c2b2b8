import type { Shell } from '../kernel/shell.ts';
import type { Place } from './places.ts';

/** What the answer to an address lies over. Whoever waited for it, or got none before, is led back. */
export function placeBehind({ navigation }: Shell): Place {
  const here = navigation.getSnapshot();
  return here.view === 'notFound' ? (here.returnTo ?? { view: 'mentionFeed' }) : here;
}
