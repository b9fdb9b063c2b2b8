import type { OtherEntry } from '#feed/items/feedEntry.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { HeardCard } from './HeardCard.tsx';
import { heardAtHome } from './heardAtHome.ts';

/** Tells home what there is to hear. */
export function followHeard({ use }: Shell, tell: (entries: readonly OtherEntry[]) => void): () => void {
  const heard = use(heardAtHome);
  const tellAll = () => tell(heard.getSnapshot().map(entry => ({ ...entry, Card: HeardCard })));
  tellAll();
  const stops = [heard.subscribe(tellAll), heard.follow()];
  return () => {
    for (const stop of stops) stop();
  };
}
