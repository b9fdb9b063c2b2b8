interface Placed {
  id: string;
  position: number;
}

/** The new positions after one of the rows has changed places with its neighbour; at either end nothing moves. */
export function move(rows: Placed[], id: string, direction: 'up' | 'down'): [position: number, id: string][] {
  const ids = rows.toSorted((one, other) => one.position - other.position).map(row => row.id);
  const from = ids.indexOf(id);
  const to = direction === 'up' ? from - 1 : from + 1;
  const neighbour = ids[to];
  if (neighbour) [ids[from], ids[to]] = [neighbour, id];
  return [...ids.entries()];
}
