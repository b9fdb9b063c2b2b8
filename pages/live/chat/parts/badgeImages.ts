import { createStore, type ReadableStore } from '#core/state/store.ts';

/** By `badgeImageKey`. */
export interface BadgeImages extends ReadableStore<ReadonlyMap<string, string>> {
  /** Reads them now and again until the answer is called: their addresses work for two minutes. */
  follow(): () => void;
}

const pause = 90_000;

/** The pictures on the badges of supporters. Until somebody wears one, nobody asks for them. */
export function createBadgeImages(read: () => Promise<ReadonlyMap<string, string>>): BadgeImages {
  const { getSnapshot, subscribe, set } = createStore<ReadonlyMap<string, string>>(new Map());
  let watchers = 0;
  let readAt = Number.NEGATIVE_INFINITY;
  let timer: ReturnType<typeof setInterval> | undefined;
  async function load() {
    readAt = Date.now();
    set(await read());
  }
  return {
    getSnapshot,
    subscribe,
    follow() {
      watchers += 1;
      if (watchers === 1) {
        if (Date.now() - readAt > pause) void load();
        timer = setInterval(load, pause);
      }
      return () => {
        watchers -= 1;
        if (!watchers) clearInterval(timer);
      };
    },
  };
}
