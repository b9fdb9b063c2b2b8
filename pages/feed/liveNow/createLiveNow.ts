import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import type { LiveShareSession, LiveShares } from './liveShares.ts';

interface LiveNow {
  readonly shares: readonly LiveShareSession[];
  /** Stays until an answer takes its place, so that nothing jumps while there is no connection. */
  readonly error?: ServiceError;
}

const most = 12;
const interval = 30_000;
/** Every broadcaster gives a sign of life now and then: their news are gathered. */
const shortestPause = 2_000;

/** Who is live, as long as somebody looks. */
export function createLiveNow(source: LiveShares): ReadableStore<LiveNow> & { read(): void; start(): () => void } {
  const state = createStore<LiveNow>({ shares: [] });
  let isResting = false;
  let isWanted = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function load(): Promise<void> {
    clearTimeout(timer);
    isResting = true;
    isWanted = false;
    const answer = await source.listVisibleLiveShares(most);
    state.update(known => (answer.ok ? { shares: answer.data } : { ...known, error: answer.error }));
    timer = setTimeout(() => {
      isResting = false;
      if (isWanted) read();
      else timer = setTimeout(read, interval);
    }, shortestPause);
  }
  function read(): void {
    isWanted = true;
    if (!isResting && !document.hidden) void load();
  }
  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    read,
    start() {
      const unsubscribe = source.subscribeToVisibleLiveShares(read);
      document.addEventListener('visibilitychange', read);
      read();
      return () => {
        unsubscribe();
        document.removeEventListener('visibilitychange', read);
        clearTimeout(timer);
        // What is still on its way plans nothing more.
        isResting = true;
      };
    },
  };
}
