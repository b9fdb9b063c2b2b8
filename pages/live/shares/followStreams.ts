import { createRefresh } from '#core/realtime/createRefresh.ts';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { homeShares } from './homeShares.ts';

/** A stream that falls silent, as after a crash, sends no news of its end. */
const interval = 60_000;

/** Calls `refresh` when a stream has come, gone or changed, and now and then, as long as somebody looks. */
export function followStreams(refresh: () => Promise<void>, shortestPause: number): () => void {
  let isOver = false;
  const read = createRefresh(async () => {
    if (!isOver && !document.hidden) await refresh();
  }, shortestPause);
  const stops = [homeShares.subscribeToVisibleLiveShares(() => void read()), lookRegularly(read, interval)];
  return () => {
    isOver = true;
    for (const stop of stops) stop();
  };
}
