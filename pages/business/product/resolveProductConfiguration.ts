import type { ProductOffer, ProductPicture, ProductVariant, PublishedProduct } from './publishedProduct.ts';

/** What holds for one variant of a product in one country. */
export interface ProductConfiguration {
  readonly variant: ProductVariant | null;
  readonly offer: ProductOffer | null;
  /** Why there is no offer: other countries have one, or nobody has. */
  readonly offerState: 'ready' | 'country_required' | 'missing';
  /** In the order in which they are shown. */
  readonly media: readonly ProductPicture[];
  readonly dimensions: PublishedProduct['dimensions'];
  readonly packageContents: PublishedProduct['packageContents'];
  readonly conditions: PublishedProduct['conditions'];
}

type Configurable = Omit<PublishedProduct, 'identity' | 'revision' | 'category' | 'relatedProducts'>;

/** Null for a variant that the product doesn't have. Without one, it says what holds for all of them. */
export function resolveProductConfiguration(
  product: Configurable,
  variantId: string | null,
  countryCode: string | null,
): ProductConfiguration | null {
  const variant = product.variants.find(({ id }) => id === variantId) ?? null;
  if (variantId !== null && !variant) return null;
  const holds = ({ variantIds }: { variantIds: readonly string[] }) =>
    !variantIds.length || (variant !== null && variantIds.includes(variant.id));
  const isHere = (given: { countryCode: string | null }) => [null, countryCode].includes(given.countryCode);

  const offers = offersOf(product, variant);
  const here = offers.filter(isHere);
  const offer = here.find(one => one.countryCode !== null) ?? here[0] ?? null;
  const media = product.media.filter(holds);
  return {
    variant,
    offer,
    offerState: offer ? 'ready' : countryCode === null && offers.length ? 'country_required' : 'missing',
    media: inOrder(media.length ? media : product.media),
    dimensions: product.dimensions.filter(one => [null, variantId].includes(one.variantId)),
    packageContents: product.packageContents.filter(holds),
    conditions: product.conditions.filter(condition => holds(condition) && isHere(condition)),
  };
}

/** The variant's own, or else those of the product itself. */
function offersOf({ offers }: Configurable, variant: ProductVariant | null): readonly ProductOffer[] {
  const own = offers.filter(({ id, variantId }) => variant && (variantId === variant.id || id === variant.offerId));
  return own.length ? own : offers.filter(({ variantId }) => variantId === null);
}

/** A variant shows its own pictures first, so that people see at once what they have chosen. */
function inOrder(media: readonly ProductPicture[]): readonly ProductPicture[] {
  const rank = ({ variantIds, isPrimary }: ProductPicture) => (variantIds.length ? 0 : isPrimary ? 1 : 2);
  return media.toSorted(
    (one, other) => rank(one) - rank(other) || one.position - other.position || (one.id < other.id ? -1 : 1),
  );
}
