const pageSize = 12;

/** A part of an ordered list, after the item that the cursor names. */
export function pageOf<Item extends { readonly id: string }>(all: readonly Item[], cursor: string | null) {
  const start = cursor === null ? 0 : all.findIndex(({ id }) => id === cursor) + 1;
  const items = all.slice(start, start + pageSize);
  return { items, nextCursor: start + pageSize < all.length ? (items.at(-1)?.id ?? null) : null };
}
