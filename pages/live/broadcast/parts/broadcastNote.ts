import { localPageStorage } from '#core/storage/pageStorage.ts';

const key = 'zuvan.live.own-broadcast.v1';

/** Whoever crashes can't say goodbye. This tells the next window of the same computer which stream has lost its own. */
export const broadcastNote = {
  /** Answers the function that ends it. */
  hold(id: string): () => void {
    const { promise, resolve } = Promise.withResolvers<void>();
    localPageStorage.write(key, id);
    void navigator.locks.request(key, () => promise);
    return () => {
      // Another stream may have begun since.
      if (localPageStorage.read(key) === id) localPageStorage.remove(key);
      resolve();
    };
  },

  /** Gives `end` the stream that nobody sends any more, until that has answered that it is over. */
  async settle(end: (id: string) => Promise<boolean>): Promise<void> {
    const id = localPageStorage.read(key);
    if (!id) return;
    await navigator.locks.request(key, { ifAvailable: true }, async lock => {
      if (lock && (await end(id))) localPageStorage.remove(key);
    });
  },
};
