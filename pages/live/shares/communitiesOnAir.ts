import { createStore } from '#core/state/store.ts';
import { whileWatched } from '#core/state/whileWatched.ts';
import { kept } from '#shell/kernel/kept.ts';
import { followStreams } from './followStreams.ts';

const shortestPause = 5_000;
const most = 100;

/** Where somebody is live whom the person may watch. It asks only while somebody looks, and keeps the last answer. */
export const communitiesOnAir = kept('communitiesOnAir', () => {
  const ids = createStore<ReadonlySet<string> | undefined>(undefined);
  async function read(): Promise<void> {
    const { liveScreenShareService } = await import('./liveScreenShareService.ts');
    const answer = await liveScreenShareService.listVisibleLiveShares({ limit: most });
    if (!answer.ok) return ids.update((last = new Set()) => last);
    const live = answer.data.items.filter(({ status }) => status === 'live');
    ids.set(new Set(live.map(({ communityId }) => communityId)));
  }
  return whileWatched(ids, () => {
    void read();
    return followStreams(read, shortestPause);
  });
});
