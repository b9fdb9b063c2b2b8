import { type OtherEntry, timeOf } from '../feedEntry.ts';
import type { FeedState } from '../feedState.ts';

type Others = Pick<FeedState, 'others' | 'waitingOthers'>;

/** Whoever is at the top sees no more posts at once. */
const mostInView = 4;

/**
 * Without moving what is read: what is there keeps its place, also where it belongs further up by now, and only what
 * belongs below the first posts joins them.
 */
export function joinOthers({ items, others }: FeedState, told: readonly OtherEntry[]): Others {
  const places = new Map(others.map(({ id, createdAt }) => [id, createdAt]));
  const lastInView = items.slice(0, mostInView).at(-1);
  const isBelow = (entry: OtherEntry) => !lastInView || timeOf(entry) < timeOf(lastInView);
  const joined = told.flatMap(entry => {
    const createdAt = places.get(entry.id) ?? (isBelow(entry) ? entry.createdAt : undefined);
    return createdAt ? { ...entry, createdAt } : [];
  });
  return { others: joined, waitingOthers: told.filter(entry => !joined.some(one => isSamePlace(one, entry))) };
}

const isSamePlace = (one: OtherEntry, other: OtherEntry) => one.id === other.id && one.createdAt === other.createdAt;

export function revealOthers({ others, waitingOthers }: Others): Others {
  const moved = new Set(waitingOthers.map(({ id }) => id));
  return { others: [...waitingOthers, ...others.filter(({ id }) => !moved.has(id))], waitingOthers: [] };
}
