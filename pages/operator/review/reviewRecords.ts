import { priceFields } from '#business/product/publishedProduct.ts';
import { largestPicture, pictureTypes } from '#business/products/pictureUpload.ts';
import { publicationStates, revisionStates } from '#business/products/productOwnerWorkspace.ts';
import {
  digest,
  type Field,
  fitting,
  flag,
  id,
  instant,
  list,
  number,
  one,
  optional,
  optionalList,
  record,
  text,
  type ValueOf,
  wholeNumber,
  written,
} from '#core/values/replyFields.ts';

const name = text(1_000);
const body = text(20_000);
/** Too long for a number. */
const count = written('a count', value => /^(0|[1-9]\d*)$/.test(value));

export type ReviewState = (typeof revisionStates)[number];

const identityFields = { productId: id, revisionId: id, snapshotHash: digest };
/** Names one state of a product, and what it said then. */
export type ProductRevisionIdentity = ValueOf<typeof identity>;
const identity = record(identityFields);

const revision = record({
  ...identityFields,
  organizationId: id,
  revisionNumber: count,
  state: one(...revisionStates),
  label: name,
  submittedAt: instant,
  /** What everybody sees of the product. */
  publication: optional(record({ revisionId: id, snapshotHash: digest, state: one(...publicationStates) })),
});
/** A state of a product that its business has handed in. */
export type ProductRevision = ValueOf<typeof revision>;

export const productState = record({
  productId: id,
  label: name,
  status: text(40),
  moderationStatus: text(40),
  governance: text(40),
});
/** A product by itself. Its words are shown as far as they are known here. */
export type ProductState = ValueOf<typeof productState>;

export const revisionPage = record({
  items: list(revision, 50),
  nextCursor: optional(record({ submittedAt: instant, revisionId: id })),
});
export const revisionIndex = record({
  productId: id,
  items: list(revision, 50),
  nextBeforeRevisionNumber: optional(count),
});

export const reviewCounts = record({
  products: count,
  submitted: count,
  requiresChanges: count,
  rejected: count,
  approved: count,
  suspended: count,
  published: count,
  revisions: count,
});
export type RevisionCounts = ValueOf<typeof reviewCounts>;

export const reviewEntry = record({
  sources: list(
    record({
      route: text(100),
      availability: text(40),
      access: text(40),
      scopes: optionalList(record({ kind: text(40) }), 50),
      features: optionalList(text(40), 50),
    }),
    20,
  ),
});

/** A part that the backend may leave out. */
const some = <Item>(item: Field<Item>) => optionalList(item, 2_000);

const range = record({ min: optional(number), max: optional(number) });
type Said = string | number | boolean | readonly string[] | ValueOf<typeof range> | null;
const said: Field<Said> = (value, path) => {
  if (value === null || value === undefined || typeof value === 'boolean') return value ?? null;
  if (Array.isArray(value)) return list(body, 200)(value, path);
  if (typeof value === 'object') return range(value, path);
  return typeof value === 'number' ? number(value, path) : body(value, path);
};

const offer = record({
  id,
  variantId: optional(id),
  countryCode: optional(text(2)),
  ...priceFields,
  availability: text(40),
  availabilityText: optional(body),
  taxStatus: optional(text(40)),
  shippingStatus: optional(text(40)),
  priceBasis: optional(record({ quantity: number, unit: name })),
  destinationUrl: optional(text(4_096)),
  destination: optional(record({ url: text(4_096) })),
  /** What the business says that it costs elsewhere, or has cost. */
  compareAt: optional(record({ amountMinor: wholeNumber(), sourceRevision: said })),
  source: optional(
    record({
      status: optional(text(40)),
      kind: optional(text(200)),
      sourceRevision: said,
      sellerUpdatedAt: optional(instant),
      systemCheckedAt: optional(instant),
    }),
  ),
});

const condition = record({
  id,
  title: name,
  text: body,
  publicUrl: optional(text(4_096)),
  variantIds: some(id),
  countryCode: optional(text(2)),
  sourceRevision: said,
  updatedAt: optional(instant),
});

const size = record({
  variantId: optional(id),
  mediaId: optional(id),
  widthMm: optional(number),
  heightMm: optional(number),
  depthMm: optional(number),
  weightGrams: optional(number),
});

const content = record({
  identity: record({
    name,
    shortDescription: body,
    description: body,
    businessDisplayName: name,
    productType: text(40),
  }),
  category: optional(record({ label: name })),
  options: some(record({ id, name, values: some(record({ id, label: name, swatchHex: optional(text(7)) })) })),
  variants: some(record({ id, title: name, optionValueIds: some(id) })),
  defaultVariantId: optional(id),
  offers: some(offer),
  specGroups: some(
    record({
      id,
      title: name,
      attributes: some(
        record({ id, label: name, state: text(40), value: said, unit: optional(name), sourceRef: said }),
      ),
    }),
  ),
  highlights: some(record({ id, title: name, description: body })),
  packageContents: some(
    record({
      id,
      name,
      quantity: optional(number),
      unit: optional(name),
      included: flag,
      description: body,
      variantIds: some(id),
      mediaId: optional(id),
    }),
  ),
  conditions: some(condition),
  dimensions: some(size),
  hotspots: some(
    record({ id, title: name, description: body, mediaId: id, x: number, y: number, detailMediaId: optional(id) }),
  ),
  media: some(
    record({
      id,
      altText: optional(body),
      caption: optional(body),
      position: optional(wholeNumber()),
      width: optional(number),
      height: optional(number),
      role: optional(text(40)),
      variantIds: some(id),
    }),
  ),
  relatedProducts: some(record({ productId: id, name, shortDescription: body })),
});
/** What a business says of a product, as everybody would see it. */
export type SubmittedContent = ValueOf<typeof content>;

const source = record({ id, kind: text(40), note: body, publicUrl: optional(text(4_096)) });
/** From where a business knows what it says. Only operators read it. */
export type SellerSource = ValueOf<typeof source>;

const observed = { id: optional(id), observationId: optional(id) };
const part = optional(
  record({
    state: text(40),
    items: some(
      record({ ...observed, variantId: optional(id), mediaId: optional(id), attributes: some(record(observed)) }),
    ),
  }),
);
const structured = record({
  sourceObservations: some(source),
  offers: some(record(observed)),
  specifications: part,
  highlights: part,
  packageContents: part,
  conditions: part,
  dimensions: part,
  hotspots: part,
});
/** What a business has written besides what everybody would see. */
export type StructuredProduct = ValueOf<typeof structured>;

export const evidence = record({
  revision,
  submittedContent: content,
  structured: record({ payload: optional(structured) }),
});

const decisions = ['approved', 'requires_changes', 'rejected', 'suspended'] as const;
export type ReviewDecision = (typeof decisions)[number];

const contract = one('product_media_review_v2');
const side = optional(wholeNumber(1, 8_192));
/** In pixels: larger ones can't be drawn everywhere. */
const largestArea = 40_000_000;
const picture = fitting(
  record({
    mediaId: id,
    eligible: flag,
    sha256: optional(digest),
    width: side,
    height: side,
    mimeType: optional(one(...pictureTypes)),
    sizeBytes: optional(wholeNumber(1, largestPicture)),
  }),
  'a picture of which all is known once it can be looked at',
  ({ mediaId, eligible, ...facts }) =>
    (!eligible || Object.values(facts).every(fact => fact !== null)) &&
    (facts.width ?? 0) * (facts.height ?? 0) <= largestArea,
);
export type ReviewedPicture = ValueOf<typeof picture>;

/** Nothing is approved with a picture that nobody could look at. */
function decisionsAbout(state: string, media: readonly ReviewedPicture[]): readonly ReviewDecision[] {
  if (state === 'approved' || state === 'published') return ['suspended'];
  if (state !== 'submitted') return [];
  return media.every(({ eligible }) => eligible)
    ? ['approved', 'requires_changes', 'rejected']
    : ['requires_changes', 'rejected'];
}

const seenFields = { identity, contextDigest: digest };
export const context = fitting(
  record({
    kind: one('product_media_review_context'),
    contract,
    ...seenFields,
    revisionState: text(40),
    allowedDecisions: list(one(...decisions), 4),
    media: list(picture, 500),
  }),
  'a review with the decisions that its state allows',
  ({ revisionState, allowedDecisions, media }) =>
    allowedDecisions.join() === decisionsAbout(revisionState, media).join() &&
    media.every(({ mediaId }, at) => mediaId > (media[at - 1]?.mediaId ?? '')),
);
/** What can be decided about a revision, and on which pictures that rests. */
export type ReviewContext = ValueOf<typeof context>;

export const allowance = record({
  kind: one('product_media_review_allowance'),
  contract,
  ...seenFields,
  mediaId: id,
  sha256: digest,
  mimeType: one(...pictureTypes),
});

export const receipt = record({
  kind: one('product_media_review_result'),
  applied: record({ ...seenFields, requestId: id, decision: one(...decisions), approvedMediaIds: list(id, 500) }),
  current: record({ revisionState: text(40) }),
});
