import { createRefresh } from '#core/realtime/createRefresh.ts';
import { homeShares } from '../../shares/homeShares.ts';

const shortestPause = 15_000;
const interval = 60_000;

/** Calls `refresh` when a stream has come, gone or changed, and now and then, as long as somebody looks. */
export function followStreams(refresh: () => Promise<void>): () => void {
  let isOver = false;
  const read = createRefresh(async () => {
    if (!isOver && !document.hidden) await refresh();
  }, shortestPause);
  const stop = homeShares.subscribeToVisibleLiveShares(() => void read());
  const timer = setInterval(read, interval);
  document.addEventListener('visibilitychange', read);
  return () => {
    isOver = true;
    stop();
    clearInterval(timer);
    document.removeEventListener('visibilitychange', read);
  };
}
