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
export function changeEach<Item>(records: readonly Item[], change: (record: Item) => Item): readonly Item[] {
  const next = records.map(change);
  return next.every((record, place) => record === records[place]) ? records : next;
}
