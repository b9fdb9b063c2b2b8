/*
 * Keeps a list of up to 100 live streams in a store while it is watched: it reads once at the
 * start, then again whenever followStreams calls for it.
 */
import { createStore } from '#core/state/store.ts';
import { whileWatched } from '#core/state/whileWatched.ts';
import { kept } from '#shell/kernel/kept.ts';
import { followStreams } from './followStreams.ts';
import { liveScreenShareService } from './liveScreenShareService.ts';
import type { LiveShareSession } from './liveShare.ts';

const most = 100;
const shortestPause = 2_000;

/** All streams that the person may watch, as long as something shows who is live. */
export const runningShares = kept('runningLiveShares', () => {
  const running = createStore<readonly LiveShareSession[]>([]);
  async function read(): Promise<void> {
    const answer = await liveScreenShareService.listVisibleLiveShares({ limit: most });
    // A failed reading leaves the last list standing instead of emptying it.
    if (answer.ok) running.set(answer.data.items);
  }
  return whileWatched(running, () => {
    void read();
    return followStreams(read, shortestPause);
  });
});
