import { createRefresh } from '#core/realtime/createRefresh.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { createShareNews } from './createShareNews.ts';
import { type LiveScreenShareService, liveScreenShareService } from './liveScreenShareService.ts';
import type { LiveShareSession } from './liveShare.ts';

const most = 100;
const shortestPause = 2_000;
/** A stream that falls silent, as after a crash, sends no news of its end. */
const interval = 60_000;

type Shares = Pick<LiveScreenShareService, 'listVisibleLiveShares' | 'subscribeToVisibleLiveShares'>;

/** All streams that the person may watch, as long as something shows who is live. */
function createRunningShares(shares: Shares): ReadableStore<readonly LiveShareSession[]> {
  const running = createStore<readonly LiveShareSession[]>([]);
  let listeners = 0;
  let stop = () => {};

  const read = createRefresh(async () => {
    if (!listeners || document.hidden) return;
    const answer = await shares.listVisibleLiveShares({ limit: most });
    if (answer.ok) running.set(answer.data.items);
  }, shortestPause);

  function follow(): () => void {
    const isNews = createShareNews();
    const unsubscribe = shares.subscribeToVisibleLiveShares(change => isNews(change) && void read());
    const timer = setInterval(read, interval);
    document.addEventListener('visibilitychange', read);
    void read();
    return () => {
      unsubscribe();
      clearInterval(timer);
      document.removeEventListener('visibilitychange', read);
    };
  }
  return {
    getSnapshot: running.getSnapshot,
    subscribe(listener) {
      const leave = running.subscribe(listener);
      listeners += 1;
      if (listeners === 1) stop = follow();
      return () => {
        leave();
        listeners -= 1;
        if (listeners === 0) stop();
      };
    },
  };
}

export const runningShares = kept('runningLiveShares', () => createRunningShares(liveScreenShareService));
