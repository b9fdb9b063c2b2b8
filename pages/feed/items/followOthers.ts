import type { Shell } from '#shell/kernel/shell.ts';
import { feed } from './feed.ts';
import { feedSources, type OtherEntry } from './feedEntry.ts';

/** Keeps up to date what other areas tell, as long as somebody looks. */
export function followOthers(shell: Shell): () => void {
  const told = new Map<object, readonly OtherEntry[]>();
  const stops = shell.features.entriesOf(feedSources).map(follow =>
    follow(shell, entries => {
      told.set(follow, entries);
      shell.use(feed).takeOthers([...told.values()].flat());
    }),
  );
  return () => {
    for (const stop of stops) void stop.then(end => end());
  };
}
