import { isRecord } from '../values/isRecord.ts';

/** Changes the record with this id. Answers the very same list when there is none, or when nothing changes. */
export function changeOne<Item extends { readonly id: string }>(
  records: readonly Item[],
  id: string,
  change: (record: Item) => Item,
): readonly Item[] {
  const place = records.findIndex(record => record.id === id);
  const record = records[place];
  if (!record) return records;
  const next = change(record);
  return next === record ? records : records.with(place, next);
}

/** Changes all records, with the same promise. */
export function changeEach<Item>(
  records: readonly Item[],
  change: (record: Item, place: number) => Item,
): readonly Item[] {
  const next = records.map(change);
  return next.every((record, place) => record === records[place]) ? records : next;
}

/**
 * The next value, made of the known one's parts wherever they say the same: what is loaded again draws nothing again.
 * Records in lists are told by their ids.
 */
export function reuseKnown<Value>(known: unknown, next: Value): Value {
  if (Object.is(known, next)) return next;
  if (Array.isArray(known) && Array.isArray(next)) {
    let byId: Map<unknown, unknown> | undefined;
    // Mostly each stands where it stood, and of thousands few have changed.
    const findKnown = (id: unknown, place: number) => {
      if (idOf(known[place]) === id) return known[place];
      byId ??= new Map(known.map(item => [idOf(item), item]));
      return byId.get(id ?? null) ?? known[place];
    };
    const items = next.map((item, place) =>
      item === known[place] ? item : reuseKnown(findKnown(idOf(item), place), item),
    );
    const isSame = items.length === known.length && items.every((item, place) => item === known[place]);
    return (isSame ? known : items) as Value;
  }
  if (isRecord(known) && isRecord(next)) {
    const members = Object.fromEntries(
      Object.entries(next).map(([key, value]) => [key, reuseKnown(known[key], value)]),
    );
    return (hasSameMembers(known, members) ? known : members) as Value;
  }
  return next;
}

const idOf = (item: unknown) => (isRecord(item) ? item.id : undefined);

/** A member that is undefined counts as absent. */
export const hasSameMembers = (one: object, other: object) =>
  [...new Set([...Object.keys(one), ...Object.keys(other)])].every(
    key => Reflect.get(one, key) === Reflect.get(other, key),
  );
