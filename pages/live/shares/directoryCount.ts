import { createStore, type ReadableStore } from '#core/state/store.ts';
import { whileWatched } from '#core/state/whileWatched.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { followStreams } from './followStreams.ts';

/** Everybody who has the application open asks when a stream begins or ends. */
const shortestPause = 5_000;

interface DirectoryCount extends ReadableStore<number> {
  /** For what the person has changed themselves: nobody sends news of that. */
  refresh(): Promise<void>;
}

/** How many streams the person could watch. It asks only while somebody looks, and keeps the last answer. */
export function createDirectoryCount(readCount: () => Promise<ServiceResult<number>>): DirectoryCount {
  const count = createStore(0);
  async function read(): Promise<void> {
    const answer = await readCount();
    if (answer.ok) count.set(answer.data);
  }
  const watched = whileWatched(count, () => {
    void read();
    return followStreams(read, shortestPause);
  });
  return { getSnapshot: watched.getSnapshot, subscribe: watched.subscribe, refresh: read };
}

export const directoryCount = kept('liveDirectoryCount', () =>
  createDirectoryCount(async () => {
    const { liveScreenShareService } = await import('./liveScreenShareService.ts');
    return liveScreenShareService.countLiveNowDirectory();
  }),
);
