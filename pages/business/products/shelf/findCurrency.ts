import { isAmountShown } from '../productCore.ts';
import type { ShelfItem } from './readShelf.ts';

/** In which currency a shop tells its prices. Undefined while it tells none. */
export function findCurrency(items: readonly ShelfItem[]): string | undefined {
  const prices = items.flatMap(({ product }) =>
    product ? [...(product.structured.payload?.offers ?? []), product.draft.fields] : [],
  );
  return prices.find(({ priceDisplayMode }) => isAmountShown(priceDisplayMode))?.currency;
}
