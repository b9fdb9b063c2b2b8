import { isSame } from '#core/values/isSame.ts';
import { type Clash, mergeThreeWay } from '#core/values/mergeThreeWay.ts';
import { relateVariants } from '../details/variantOffers.ts';
import { type CoreName, coreNames, offeredNames, type ProductCore } from '../productCore.ts';
import { isOlder, type ProductOwnerWorkspace } from '../productOwnerWorkspace.ts';
import { pruneStructuredReferences } from '../pruneStructuredReferences.ts';
import { seedStructuredDetails } from '../seedStructuredDetails.ts';
import type { StructuredProductDetails } from '../structuredProductDetails.ts';

interface Written {
  readonly core: ProductCore;
  readonly details: StructuredProductDetails | null;
}

/** A product under somebody's hands. */
export interface ProductEditorState {
  /** As the backend has it, as far as is known. Without one it isn't there yet. */
  readonly product: ProductOwnerWorkspace | undefined;
  /** The draft that the person's words are based on. */
  readonly base: Written;
  readonly now: Written;
  readonly baseVersion: string | null;
  /** What others have changed since now stands among the person's unsaved words. */
  readonly isMixed: boolean;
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

/** `currency` is that of the shop's other prices. */
export function createEditorState(currency = emptyCore.currency): ProductEditorState {
  const empty = { core: { ...emptyCore, currency }, details: null };
  return { product: undefined, base: empty, now: empty, baseVersion: null, isMixed: false };
}

export const isCoreChanged = ({ base, now }: ProductEditorState): boolean => !isSame(base.core, now.core);
export const isDetailed = ({ base, now }: ProductEditorState): boolean => !isSame(base.details, now.details);

/** Others have changed the same words, and the person hasn't said yet which count. */
export const isBehind = ({ product, baseVersion }: ProductEditorState): boolean =>
  product !== undefined && product.draft.version !== baseVersion;

/** Takes over what the backend has now. What the person has written stays, unless others have changed the very same. */
export function takeOver(before: ProductEditorState, product: ProductOwnerWorkspace): ProductEditorState {
  if (before.product && isOlder(product.draft.version, before.product.draft.version)) return before;
  const edited = bringToOffer(before, product);
  const { conflicts, merged } = merge(edited, product, false);
  return conflicts.length ? { ...edited, product } : merged;
}

/** What somebody has typed of the price goes on in the first offer once others have begun the details. */
function bringToOffer(edited: ProductEditorState, { productId, structured }: ProductOwnerWorkspace) {
  const { base, now } = edited;
  if (now.details || offeredNames.every(name => now.core[name] === base.core[name])) return edited;
  const details = seedStructuredDetails(now.core, productId);
  const isThere = structured.payload?.offers.some(({ id }) => id === details.offers[0]?.id);
  return isThere ? { ...edited, now: { ...now, details } } : edited;
}

/** Ends a conflict with one's own words, or with those of the others. */
export const settle = (edited: ProductEditorState, prefersOwn: boolean): ProductEditorState =>
  edited.product ? merge(edited, edited.product, prefersOwn).merged : edited;

/** What they have to choose between. */
export const listClashes = (edited: ProductEditorState): readonly Clash[] =>
  edited.product ? merge(edited, edited.product, false).conflicts : [];

/** An amount means nothing without its currency, and neither without how the price is told. */
const price = [
  'priceDisplayMode',
  'currency',
  'priceAmountMinor',
  'maximumPriceAmountMinor',
  'amountMinor',
  'maximumAmountMinor',
];

function merge(edited: ProductEditorState, product: ProductOwnerWorkspace, prefersOwn: boolean) {
  const base = { core: product.draft.fields, details: product.structured.payload };
  const own = base.details ? leaveToOffers(edited) : edited.now;
  const written = own.details;
  // Details that aren't saved yet say of the price what the product says, also once others have changed that.
  const begin = ({ core, details }: Written): Written => ({
    core,
    details: details ?? (written && seedStructuredDetails(core, product.productId)),
  });
  const [before, current] = [begin(edited.base), begin(base)];
  const known = { ...before, details: relateVariants(before.details, written, current.details) };
  const { merged, conflicts } = mergeThreeWay(known, own, current, prefersOwn, price);
  const details = merged.details && (isSame(merged.details, base.details) ? base.details : join(merged.details));
  const next = { product, base, now: { core: merged.core, details }, baseVersion: product.draft.version };
  const isNews = edited.baseVersion !== null && !isSame(edited.base, base);
  const isMixed = (isNews || edited.isMixed) && !isSame(base, next.now);
  return { conflicts, merged: { ...next, isMixed } };

  /** What one has added may belong to what the other has removed, and each may have chosen a first picture. */
  function join(details: StructuredProductDetails): StructuredProductDetails {
    const written = [edited.now.details, base.details].filter(one => one !== null);
    const sold = followProduct(details, [known, own, current]);
    const tidy = written.reduce((next, before) => pruneStructuredReferences(before, next), sold);
    return keepOnePrimary(tidy, (prefersOwn ? edited.now : base).details);
  }
}

/**
 * The first offers of variants repeat what the whole product costs. Where one has begun them while another has changed that,
 * they say what is new, but for what was written of each variant.
 */
function followProduct(details: StructuredProductDetails, versions: readonly Written[]): StructuredProductDetails {
  const findCommon = (one: Written['details']) => one?.offers.find(({ variantId }) => variantId === null);
  const is = findCommon(details);
  const offers = details.offers.map(offer => {
    const { id, variantId } = offer;
    const [begun, ...others] = versions.filter(({ details }) => details?.offers.some(one => one.id === id));
    const was = begun && findCommon(begun.details);
    if (!is || !was || variantId === null || others.length) return offer;
    return mergeThreeWay({ ...was, id, variantId }, offer, { ...is, id, variantId }, true, price).merged;
  });
  return { ...details, offers };
}

/** Takes back what somebody has typed of the price before there were offers: its fields are gone. */
const leaveToOffers = ({ base, now }: ProductEditorState): Written => {
  const offered = Object.fromEntries(offeredNames.map(name => [name, base.core[name]]));
  return { ...now, core: { ...now.core, ...offered } };
};

function keepOnePrimary(
  details: StructuredProductDetails,
  preferred: StructuredProductDetails | null,
): StructuredProductDetails {
  const { mediaAssignments: media } = details;
  if (media.filter(({ isPrimary }) => isPrimary).length <= 1) return details;
  const first = preferred?.mediaAssignments.find(({ isPrimary }) => isPrimary)?.mediaId;
  return {
    ...details,
    mediaAssignments: media.map(one => (one.isPrimary ? { ...one, isPrimary: one.mediaId === first } : one)),
  };
}

/** What has to be sent of a changed product. */
export function diffCoreFields({ product, now: { core } }: ProductEditorState): Partial<ProductCore> {
  const known = product?.draft.fields;
  const names = coreNames.filter((name: CoreName) => core[name] !== known?.[name]);
  return Object.fromEntries(names.map(name => [name, core[name]]));
}
