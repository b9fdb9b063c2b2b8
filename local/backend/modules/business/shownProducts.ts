import { type ShownProduct, shownProduct } from '#business/product/shownProduct.ts';
import type { Ctx } from '../../core/module.ts';
import { Column, fail } from '../../core/schema.ts';
import { findPublicProduct } from './findPublicProduct.ts';

/** A product as a page shows it to somebody who does something with it. */
export const shownColumn = new Column<ShownProduct, false>('jsonb', value => {
  try {
    return shownProduct(value, 'target');
  } catch {
    return fail('INVALID_INPUT', '22023');
  }
});

/** Refuses what isn't offered any more in just the form that the person sees. */
export function findShown({ db }: Ctx, { productId, revisionId, variantId }: ShownProduct) {
  const found = findPublicProduct(db, productId);
  if (!found) return fail('PRODUCT_UNAVAILABLE');
  if (found.revision.id !== revisionId) fail('REVISION_CONFLICT');
  const variant = found.revision.content.variants.find(({ id }) => id === variantId);
  if (variantId !== null && !variant) fail('VARIANT_UNAVAILABLE');
  return { ...found, variant };
}
