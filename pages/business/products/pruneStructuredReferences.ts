import { changeEach } from '#core/state/changeRecords.ts';
import { hasMembers } from '#core/values/hasMembers.ts';
import type { DetailSection, StructuredProductDetails } from './structuredProductDetails.ts';

/** The same list as long as all stay. */
const without = <Item>(items: readonly Item[], isGone: (item: Item) => boolean): readonly Item[] =>
  items.some(isGone) ? items.filter(item => !isGone(item)) : items;

/** The same thing as long as nothing about it changes. */
function set<Item extends object>(item: Item, changes: Partial<Item>): Item {
  return hasMembers(item, changes) ? item : { ...item, ...changes };
}

const inOrder = <Item extends object>(items: readonly Item[]): readonly Item[] =>
  changeEach(items, (item, position) =>
    'position' in item && item.position !== position ? { ...item, position } : item,
  );

/** After a change: nothing refers to what has gone with it, and everything is counted anew. */
export function pruneStructuredReferences(
  before: StructuredProductDetails,
  next: StructuredProductDetails,
): StructuredProductDetails {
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
  const those = (wanted: readonly string[], ids: readonly string[]) => without(wanted, id => !ids.includes(id));
  const observed = <Item extends { observationId: string | null }>(item: Item): Item =>
    set<{ observationId: string | null }>(item, { observationId: only(item.observationId, sources) }) as Item;
  const within = <Part extends DetailSection>(
    part: Part,
    change: (items: StructuredProductDetails[Part]['items']) => unknown,
  ) => set<{ items: unknown }>(next[part], { items: change(next[part].items) }) as StructuredProductDetails[Part];

  const offers = changeEach(without(next.offers, isVariantGone), observed);
  return {
    ...next,
    options: changeEach(inOrder(next.options), option => set(option, { values: inOrder(option.values) })),
    variants: changeEach(next.variants, one =>
      set(one, {
        optionValueIds: those(one.optionValueIds, values),
        mediaIds: those(one.mediaIds, media),
        offerId: offers.some(({ id, variantId }) => id === one.offerId && variantId === one.id) ? one.offerId : null,
      }),
    ),
    defaultVariantId: only(next.defaultVariantId, variants),
    offers,
    mediaAssignments: changeEach(inOrder(next.mediaAssignments), one =>
      set(one, { variantIds: those(one.variantIds, variants) }),
    ),
    specifications: within('specifications', items =>
      changeEach(inOrder(items), group => set(group, { attributes: changeEach(group.attributes, observed) })),
    ),
    highlights: within('highlights', items =>
      changeEach(items, one => set(one, { attributeId: only(one.attributeId, attributes) })),
    ),
    packageContents: within('packageContents', items =>
      changeEach(items, one =>
        set(one, { mediaId: only(one.mediaId, media), variantIds: those(one.variantIds, variants) }),
      ),
    ),
    conditions: within('conditions', items =>
      changeEach(items, one => set(observed(one), { variantIds: those(one.variantIds, variants) })),
    ),
    dimensions: within('dimensions', items =>
      changeEach(without(items, isVariantGone), one => set(observed(one), { mediaId: only(one.mediaId, media) })),
    ),
    hotspots: within('hotspots', items =>
      changeEach(without(items, isMediumGone), one => set(one, { detailMediaId: only(one.detailMediaId, media) })),
    ),
  };
}
