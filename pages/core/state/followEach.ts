import type { ReadableStore } from './store.ts';

/** Follows each of the listed things for as long as it is listed. The answer ends all of it. */
export function followEach<Item>(
  items: ReadableStore<readonly Item[]>,
  follow: (item: Item) => () => void,
): () => void {
  const followed = new Map<Item, () => void>();
  function settle(): void {
    const listed = new Set(items.getSnapshot());
    for (const [item, leave] of followed) {
      if (listed.has(item)) continue;
      followed.delete(item);
      leave();
    }
    for (const item of listed) if (!followed.has(item)) followed.set(item, follow(item));
  }
  settle();
  const stop = items.subscribe(settle);
  return () => {
    stop();
    for (const leave of followed.values()) leave();
  };
}
