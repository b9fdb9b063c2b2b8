import { isOlder, type OwnProduct } from '../ownProduct.ts';
import { type CoreName, coreNames, type ProductCore } from '../productCore.ts';
import type { ProductDetails } from '../productDetails.ts';
import { tidyDetails } from '../tidyDetails.ts';
import { isSame, mergeThreeWay } from './mergeThreeWay.ts';

interface Written {
  readonly core: ProductCore;
  readonly details: ProductDetails | null;
}

/** A product under somebody's hands. */
export interface EditedProduct {
  /** As the backend has it, as far as is known. Without one it isn't there yet. */
  readonly product: OwnProduct | undefined;
  /** The draft that the person's words are based on. */
  readonly base: Written;
  readonly now: Written;
  readonly baseVersion: string | null;
}

const emptyCore: ProductCore = {
  name: '',
  slug: '',
  shortDescription: '',
  description: '',
  productType: 'physical_product',
  priceDisplayMode: 'not_displayed',
  priceAmountMinor: null,
  maximumPriceAmountMinor: null,
  currency: 'USD',
  availability: 'unknown',
  purchaseUrl: null,
  productUrl: null,
  supportUrl: null,
};

export function beginProduct(): EditedProduct {
  const empty = { core: emptyCore, details: null };
  return { product: undefined, base: empty, now: empty, baseVersion: null };
}

export const isCoreChanged = ({ base, now }: EditedProduct): boolean => !isSame(base.core, now.core);
export const isDetailed = ({ base, now }: EditedProduct): boolean => !isSame(base.details, now.details);

/** Others have changed the same words, and the person hasn't said yet which count. */
export const isBehind = ({ product, baseVersion }: EditedProduct): boolean =>
  product !== undefined && product.draft.version !== baseVersion;

/** Takes over what the backend has now. What the person has written stays, unless others have changed the very same. */
export function takeOver(edited: EditedProduct, product: OwnProduct): EditedProduct {
  if (edited.product && isOlder(product.draft.version, edited.product.draft.version)) return edited;
  const { conflicts, merged } = merge(edited, product, false);
  return conflicts ? { ...edited, product } : merged;
}

/** Ends a conflict with one's own words, or with those of the others. */
export const settle = (edited: EditedProduct, prefersOwn: boolean): EditedProduct =>
  edited.product ? merge(edited, edited.product, prefersOwn).merged : edited;

function merge(edited: EditedProduct, product: OwnProduct, prefersOwn: boolean) {
  const base = { core: product.draft.fields, details: product.structured.payload };
  const { merged, conflicts } = mergeThreeWay<Written>(edited.base, edited.now, base, prefersOwn);
  const details = merged.details && isSame(merged.details, base.details) ? base.details : merged.details;
  const now = { core: merged.core, details: details && tidyDetails(details, details) };
  return { conflicts, merged: { product, base, now, baseVersion: product.draft.version } };
}

/** What has to be sent of a changed product. */
export function diffCore({ product, now: { core } }: EditedProduct): Partial<ProductCore> {
  const known = product?.draft.fields;
  const names = coreNames.filter((name: CoreName) => core[name] !== known?.[name]);
  return Object.fromEntries(names.map(name => [name, core[name]]));
}
