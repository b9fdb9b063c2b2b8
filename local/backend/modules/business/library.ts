/*
 * Keeps each person's saved products and the named collections they sort them into. Reads answer
 * with a context that carries the library's version, and a change must send back the version it
 * was based on. Changes run through `changeLibrary`, which compares that version, applies the
 * change once per request id and raises the version by one. Collections hold saved products rather
 * than products, so putting something into a collection saves it first.
 */
import { type ProductLibraryTargetRef, productLibraryTargetRef } from '#business/library/libraryRecords.ts';
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { bool, Column, currentTime, fail, id, int, now, table, text, time, uuid } from '../../core/schema.ts';
import { findPublicProduct } from './findPublicProduct.ts';
import { describeProduct } from './products.ts';
import { cutPage } from './replies.ts';
import { writeOnce } from './writeOnce.ts';

const own = uuid.refs('profiles', 'cascade');

/** Each change of somebody's library raises its version, so that nobody overwrites what they haven't seen. */
export const product_libraries = table({ user_id: own.pk, version: int.default(0) });

/**
 * One row for each person and product, so saving another variant replaces the earlier choice
 * instead of adding to it.
 */
export const saved_products = table(
  {
    id,
    user_id: own,
    product_id: uuid.refs('business_products', 'cascade'),
    /** What was on show when it was saved. */
    revision_id: uuid,
    variant_id: uuid.null,
    saved_at: time,
  },
  { unique: [['user_id', 'product_id']] },
);

export const product_collections = table({ id, user_id: own, name: text, version: int.default(1), created_at: now });

/**
 * Refers to the saved row, so removing a saved product also takes it out of the collections it was
 * in.
 */
export const product_collection_items = table({
  collection_id: uuid.pk.refs('product_collections', 'cascade'),
  saved_id: uuid.pk.refs('saved_products', 'cascade'),
});

/**
 * Null is allowed, for calls that aren't about a particular product. Anything else must pass the
 * parser, whose exceptions become `INVALID_INPUT`.
 */
const target = new Column<ProductLibraryTargetRef, false>('jsonb', value => {
  try {
    return productLibraryTargetRef(value, 'target');
  } catch {
    return fail('INVALID_INPUT');
  }
}).null;
/**
 * In milliseconds, so a context expires 30 seconds after it was made.
 */
const life = 30_000;

/**
 * Somebody who has never changed anything has no row and counts as version 0. Their first change
 * must expect 0 and stores 1.
 */
const versionOf = ({ db, me }: Ctx) => db(product_libraries).get(me)?.version ?? 0;

/**
 * A null `revisionId` accepts whichever revision is on show, and a null `variantId` asks for no
 * variant. The saved row is looked up even if the product is no longer public, so that it can
 * still be described.
 */
function findTarget({ db, me: user_id }: Ctx, { productId, revisionId, variantId }: ProductLibraryTargetRef) {
  const shown = findPublicProduct(db, productId);
  const isChanged = shown !== undefined && revisionId !== null && shown.revision.id !== revisionId;
  const availability = !shown ? 'unavailable' : isChanged ? 'revision_changed' : 'available';
  const hasVariant = variantId === null || shown?.revision.content.variants.some(({ id }) => id === variantId);
  const saved = db(saved_products).find({ user_id, product_id: productId });
  return { shown, availability, hasVariant, saved } as const;
}

const summarize = (db: Database, product: ReturnType<typeof findPublicProduct>, variantId?: string | null) => {
  if (!product) return null;
  const { business, revision } = product;
  // With no variant given, or one that the current revision no longer has, nothing is found and
  // the title below becomes null.
  const variant = revision.content.variants.find(({ id }) => id === variantId);
  const described = describeProduct(db, business, product, null, variant?.id);
  const { productId, businessSlug, slug, name, shortDescription, ...look } = described;
  // Without it saved products look for their picture and their price by the product's address.
  return {
    productId,
    revisionId: revision.id,
    businessSlug,
    slug,
    name,
    shortDescription,
    ...beyond({ ...look, businessDisplayName: business.display_name, variantTitle: variant?.title ?? null }),
  };
};

/**
 * Sets the selection asked for beside the one stored, as these can differ in revision and variant.
 */
function describeTarget(ctx: Ctx, target: ProductLibraryTargetRef) {
  const { shown, availability, saved } = findTarget(ctx, target);
  return {
    kind: 'product',
    productId: target.productId,
    availability,
    currentProduct: summarize(ctx.db, shown),
    requestedRevisionId: target.revisionId,
    requestedVariantId: target.variantId,
    saved: saved !== undefined,
    savedId: saved?.id ?? null,
    savedAt: saved?.saved_at ?? null,
    savedSelection: saved ? { revisionId: saved.revision_id, variantId: saved.variant_id } : null,
  };
}

/**
 * Version and count are read when this runs, so after a change it already gives the new version
 * for the next one to expect.
 */
const describeLibrary = (ctx: Ctx, target: ProductLibraryTargetRef | null) => ({
  schemaVersion: 1,
  subjectId: ctx.me,
  sessionId: ctx.session,
  expiresAt: new Date(Date.now() + life).toISOString(),
  libraryVersion: versionOf(ctx),
  allSavedCount: ctx.db(saved_products).where({ user_id: ctx.me }).length,
  target: target && describeTarget(ctx, target),
});

export const get_personal_product_library_context_v1 = rpc({ target }, (ctx, { target }) =>
  describeLibrary(ctx, target),
);

const page = { target, target_cursor: text.null, target_limit: int };

export const list_personal_product_collections_v1 = rpc(page, (ctx, { target, target_cursor, target_limit }) => {
  const { db, me: user_id } = ctx;
  // Without a target, or when it isn't saved, there is no id to compare with and no collection
  // comes out as selected.
  const saved = target && db(saved_products).find({ user_id, product_id: target.productId });
  const all = db(product_collections)
    .where({ user_id })
    .map(({ id, name, version }) => {
      const items = db(product_collection_items).where({ collection_id: id });
      const selected = items.some(({ saved_id }) => saved_id === saved?.id);
      return { id, name, version, itemCount: items.length, selected, cover: null };
    });
  // The page is cut with the library's version, which rises with each change to saved products or
  // collections.
  const { items, nextCursor } = cutPage(all, target_cursor, target_limit, versionOf(ctx));
  return { context: describeLibrary(ctx, target), items, nextCursor };
});

/** The newest first. */
export const list_personal_saved_products_v1 = rpc(
  { ...page, target_collection_id: uuid.null },
  (ctx, { target, target_collection_id: collectionId, target_cursor, target_limit }) => {
    const { db, me: user_id } = ctx;
    // Checked first, so that a collection of somebody else raises an error instead of looking
    // empty.
    if (collectionId) findCollection(ctx, collectionId);
    // The `!` holds because the filter below calls this only when a collection was asked for.
    const isIn = (saved_id: string) => db(product_collection_items).has({ collection_id: collectionId!, saved_id });
    const all = db(saved_products)
      .where({ user_id })
      .filter(({ id }) => !collectionId || isIn(id))
      .sort((one, other) => (one.saved_at < other.saved_at ? 1 : -1));
    const { items, nextCursor } = cutPage(all, target_cursor, target_limit, versionOf(ctx));
    const describe = ({ id, product_id, saved_at, revision_id, variant_id }: (typeof all)[number]) => {
      // Describes the product as it is now, with the variant chosen back then. A product no longer
      // public gives null but stays in the list as unavailable, so it can still be removed.
      const currentProduct = summarize(db, findPublicProduct(db, product_id), variant_id);
      return {
        savedId: id,
        productId: product_id,
        savedAt: saved_at,
        currentProduct,
        savedSelection: { revisionId: revision_id, variantId: variant_id },
        availability: currentProduct ? 'available' : 'unavailable',
      };
    };
    return { context: describeLibrary(ctx, target), items: items.map(describe), nextCursor, collectionId };
  },
);

/**
 * The owner is part of the search, so another person's collection is reported as not found.
 */
const findCollection = ({ db, me: user_id }: Ctx, id: string) =>
  db(product_collections).find({ id, user_id }) ?? fail('COLLECTION_NOT_FOUND');

const change = { target, expected_library_version: int, target_request_id: uuid };
interface Change {
  readonly target: ProductLibraryTargetRef | null;
  readonly expected_library_version: number;
  readonly target_request_id: string;
}

/** `apply` answers which collection it was about. */
function changeLibrary(ctx: Ctx, args: Change, apply: () => string | null) {
  const { target, expected_library_version: version, target_request_id: requestId } = args;
  // Stays true unless `perform` runs, which tells the caller whether this request made the change
  // or had already been carried out.
  let replayed = true;
  const perform = () => {
    replayed = false;
    // Checked inside `perform`, so a repeated request isn't refused for the version it raised
    // itself. With the library at 3, a change expecting 3 stores 4, and its repeat still says 3.
    if (versionOf(ctx) !== version) fail('VERSION_CONFLICT');
    const collectionId = apply();
    // Comes after `apply`, so a change that raises an error doesn't get as far as raising the
    // version.
    ctx.db(product_libraries).upsert({ user_id: ctx.me, version: version + 1 });
    return collectionId;
  };
  const affectedCollectionId = writeOnce(ctx, args, perform, 'IDEMPOTENCY_MISMATCH');
  return { context: describeLibrary(ctx, target), requestId, replayed, affectedCollectionId };
}

/** Keeps a product as it is on show. Nobody keeps what isn't there any more. */
function save(ctx: Ctx, target: ProductLibraryTargetRef | null): string {
  const { db, me: user_id } = ctx;
  if (!target) return fail('INVALID_INPUT');
  const { shown, availability, hasVariant, saved } = findTarget(ctx, target);
  // Comes before the variant check, because without a product on show a variant can't be found
  // either, and the error would name the wrong cause.
  if (!shown) return fail('PRODUCT_UNAVAILABLE');
  if (availability === 'revision_changed') fail('REVISION_CONFLICT');
  if (!hasVariant) fail('VARIANT_UNAVAILABLE');
  const { product, revision } = shown;
  const selection = { revision_id: revision.id, variant_id: target.variantId };
  if (saved) {
    // `saved_at` is left alone, so choosing another variant doesn't move the product up in the
    // list, which has the newest first.
    db(saved_products).update({ id: saved.id }, selection);
    return saved.id;
  }
  return db(saved_products).insert({ user_id, product_id: product.id, ...selection, saved_at: currentTime() }).id;
}

export const set_personal_product_saved_v1 = rpc({ ...change, target_saved: bool }, (ctx, args) =>
  changeLibrary(ctx, args, () => {
    // Needed for both branches: removing a product takes its id as much as saving it does.
    const product_id = args.target?.productId ?? fail('INVALID_INPUT');
    if (args.target_saved) save(ctx, args.target);
    else ctx.db(saved_products).delete({ user_id: ctx.me, product_id });
    // No single collection is affected, even though removing a saved product may take it out of
    // several.
    return null;
  }),
);

export const set_personal_product_collection_membership_v1 = rpc(
  { ...change, target_collection_id: uuid, target_present: bool },
  (ctx, args) =>
    changeLibrary(ctx, args, () => {
      const { db, me: user_id } = ctx;
      const { id: collection_id } = findCollection(ctx, args.target_collection_id);
      const product_id = args.target?.productId ?? fail('INVALID_INPUT');
      // `save` returns the id of the existing row if the product was saved before, and the upsert
      // accepts one that is already in the collection.
      if (args.target_present) db(product_collection_items).upsert({ collection_id, saved_id: save(ctx, args.target) });
      else {
        // Only the membership goes; the product stays saved. If it wasn't saved there is nothing
        // to remove, but the library's version rises all the same.
        const saved = db(saved_products).find({ user_id, product_id });
        if (saved) db(product_collection_items).delete({ collection_id, saved_id: saved.id });
      }
      return collection_id;
    }),
);

const longestName = 80;

/** As it is stored. */
function takeName({ db, me: user_id }: Ctx, given: string, renamed?: string): string {
  // Control characters are looked for in the name as given, since trimming would drop a line break
  // at its end unnoticed. The length counts after trimming.
  const name = given.trim();
  if (!name || name.length > longestName || /\p{Cc}/u.test(given)) fail('INVALID_INPUT');
  const isSame = (other: string) => other.toLowerCase() === name.toLowerCase();
  // Names are compared without regard to case, so "Gifts" and "gifts" clash. Leaving out the
  // renamed collection lets somebody change just the case of its name.
  const taken = db(product_collections).find(one => one.user_id === user_id && one.id !== renamed && isSame(one.name));
  return taken ? fail('COLLECTION_NAME_TAKEN') : name;
}

export const create_personal_product_collection_v1 = rpc(
  { ...change, target_name: text, target_add: bool, target_cover_media_id: uuid.null },
  (ctx, args) =>
    changeLibrary(ctx, args, () => {
      const { db, me: user_id } = ctx;
      const { id: collection_id } = db(product_collections).insert({ user_id, name: takeName(ctx, args.target_name) });
      // A plain insert is enough, as the collection is new and can't hold the product yet.
      if (args.target_add) db(product_collection_items).insert({ collection_id, saved_id: save(ctx, args.target) });
      return collection_id;
    }),
);

export const rename_personal_product_collection_v1 = rpc(
  { ...change, target_collection_id: uuid, target_name: text },
  (ctx, args) =>
    changeLibrary(ctx, args, () => {
      const { id, version } = findCollection(ctx, args.target_collection_id);
      // This is the collection's own version, which rises with a rename; `changeLibrary` raises
      // the library's separately.
      ctx.db(product_collections).update({ id }, { name: takeName(ctx, args.target_name, id), version: version + 1 });
      return id;
    }),
);

export const delete_personal_product_collection_v1 = rpc({ ...change, target_collection_id: uuid }, (ctx, args) =>
  changeLibrary(ctx, args, () => {
    const { id } = findCollection(ctx, args.target_collection_id);
    // Its items go with it by the cascade, while the saved products themselves remain in the
    // library.
    ctx.db(product_collections).delete({ id });
    return id;
  }),
);
