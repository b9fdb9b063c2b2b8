import type { ServiceResult } from '../values/serviceResult.ts';
import { createBatch } from './createBatch.ts';
import { createStore, type ReadableStore } from './store.ts';

/** What was found, by its id. */
export interface Lookup<Found> extends ReadableStore<ReadonlyMap<string, Found>> {
  look(id: string): Promise<void>;
  /** Takes the place of what was found. Nothing happens when nobody has looked for it. */
  learn(news: Found): void;
}

/** It may have changed since. */
const freshness = 60_000;

/** Finds single things that no list at hand holds, as soon as something shows them: several with one request. */
export function createLookup<Found extends { readonly id: string }>(
  read: (ids: readonly string[]) => Promise<ServiceResult<readonly Found[]>>,
): Lookup<Found> {
  const known = createStore<ReadonlyMap<string, Found>>(new Map());
  const asked = new Map<string, number>();
  const readTogether = createBatch(async ids => {
    const answer = await read(ids);
    if (answer.ok) known.update(before => new Map([...before, ...answer.data.map(one => [one.id, one] as const)]));
    return answer.ok;
  });
  return {
    getSnapshot: known.getSnapshot,
    subscribe: known.subscribe,
    async look(id) {
      // The clock may have been set back since.
      if (Math.abs(Date.now() - (asked.get(id) ?? 0)) < freshness) return;
      asked.set(id, Date.now());
      if (!(await readTogether(id))) asked.delete(id);
    },
    learn(news) {
      if (known.getSnapshot().has(news.id)) known.update(before => new Map(before).set(news.id, news));
    },
  };
}
