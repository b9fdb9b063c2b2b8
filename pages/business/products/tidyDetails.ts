import type { DetailSection, ProductDetails } from './productDetails.ts';

const inOrder = <Item extends object>(items: readonly Item[]): readonly Item[] =>
  items.map((item, position) => ('position' in item && item.position !== position ? { ...item, position } : item));

/** After a change: nothing refers to what has gone with it, and everything is counted anew. */
export function tidyDetails(before: ProductDetails, next: ProductDetails): ProductDetails {
  const variants = next.variants.map(({ id }) => id);
  const media = next.mediaAssignments.map(({ mediaId }) => mediaId);
  const sources = next.sourceObservations.map(({ id }) => id);
  const values = next.options.flatMap(option => option.values.map(({ id }) => id));
  const attributes = next.specifications.items.flatMap(group => group.attributes.map(({ id }) => id));
  const isGone = (id: string | null, known: readonly string[], ids: readonly string[]) =>
    id !== null && known.includes(id) && !ids.includes(id);
  const isVariantGone = ({ variantId }: { variantId: string | null }) =>
    isGone(
      variantId,
      before.variants.map(({ id }) => id),
      variants,
    );
  const isMediumGone = ({ mediaId }: { mediaId: string | null }) =>
    isGone(
      mediaId,
      before.mediaAssignments.map(one => one.mediaId),
      media,
    );

  const only = (id: string | null, ids: readonly string[]) => (id !== null && ids.includes(id) ? id : null);
  const those = (wanted: readonly string[], ids: readonly string[]) =>
    wanted.every(id => ids.includes(id)) ? wanted : wanted.filter(id => ids.includes(id));
  const observed = <Item extends { observationId: string | null }>(item: Item): Item => ({
    ...item,
    observationId: only(item.observationId, sources),
  });
  const within = <Part extends DetailSection>(part: Part, change: (items: ProductDetails[Part]['items']) => unknown) =>
    ({ ...next[part], items: change(next[part].items) }) as ProductDetails[Part];

  const offers = next.offers.filter(one => !isVariantGone(one)).map(observed);
  return {
    ...next,
    options: inOrder(next.options).map(option => ({ ...option, values: inOrder(option.values) })),
    variants: next.variants.map(one => ({
      ...one,
      optionValueIds: those(one.optionValueIds, values),
      mediaIds: those(one.mediaIds, media),
      offerId: offers.some(({ id, variantId }) => id === one.offerId && variantId === one.id) ? one.offerId : null,
    })),
    defaultVariantId: only(next.defaultVariantId, variants),
    offers,
    mediaAssignments: inOrder(next.mediaAssignments).map(one => ({
      ...one,
      variantIds: those(one.variantIds, variants),
    })),
    specifications: within('specifications', items =>
      inOrder(items).map(group => ({ ...group, attributes: group.attributes.map(observed) })),
    ),
    highlights: within('highlights', items =>
      items.map(one => ({ ...one, attributeId: only(one.attributeId, attributes) })),
    ),
    packageContents: within('packageContents', items =>
      items.map(one => ({ ...one, mediaId: only(one.mediaId, media), variantIds: those(one.variantIds, variants) })),
    ),
    conditions: within('conditions', items =>
      items.map(observed).map(one => ({ ...one, variantIds: those(one.variantIds, variants) })),
    ),
    dimensions: within('dimensions', items =>
      items
        .filter(one => !isVariantGone(one))
        .map(observed)
        .map(one => ({ ...one, mediaId: only(one.mediaId, media) })),
    ),
    hotspots: within('hotspots', items =>
      items.filter(one => !isMediumGone(one)).map(one => ({ ...one, detailMediaId: only(one.detailMediaId, media) })),
    ),
  };
}
