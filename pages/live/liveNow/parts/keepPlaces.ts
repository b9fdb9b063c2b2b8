/**
 * What people look at keeps its place when a list is read again: only what has gone leaves, and newcomers join behind.
 * Of those only the first few that were found count. Entries in which nothing has changed stay the same.
 */
export function keepPlaces<Entry extends { readonly id: string }>(
  shown: readonly Entry[],
  found: readonly Entry[],
  newcomers = found.length,
): readonly Entry[] {
  const latest = new Map(found.map(entry => [entry.id, entry]));
  const known = new Set(shown.map(({ id }) => id));
  const kept = shown.flatMap(entry => {
    const now = latest.get(entry.id);
    return now ? (JSON.stringify(now) === JSON.stringify(entry) ? entry : now) : [];
  });
  return [...kept, ...found.slice(0, newcomers).filter(({ id }) => !known.has(id))];
}
