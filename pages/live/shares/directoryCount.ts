import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';

const interval = 60_000;

/** How many streams the person could watch. It asks only while somebody looks, and keeps the last answer. */
export function createDirectoryCount(readCount: () => Promise<ServiceResult<number>>): ReadableStore<number> {
  const count = createStore(0);
  let listeners = 0;
  let timer: ReturnType<typeof setInterval> | undefined;

  async function read(): Promise<void> {
    if (document.hidden) return;
    const answer = await readCount();
    if (answer.ok) count.set(answer.data);
  }
  function follow(): void {
    void read();
    timer = setInterval(read, interval);
    document.addEventListener('visibilitychange', read);
  }
  function rest(): void {
    clearInterval(timer);
    document.removeEventListener('visibilitychange', read);
  }
  return {
    getSnapshot: count.getSnapshot,
    subscribe(listener) {
      const leave = count.subscribe(listener);
      listeners += 1;
      if (listeners === 1) follow();
      return () => {
        leave();
        listeners -= 1;
        if (listeners === 0) rest();
      };
    },
  };
}

export const directoryCount = kept('liveDirectoryCount', () =>
  createDirectoryCount(async () => {
    const { liveScreenShareService } = await import('./liveScreenShareService.ts');
    return liveScreenShareService.countLiveNowDirectory();
  }),
);
