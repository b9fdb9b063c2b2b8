/*
 * Answers operators' questions about products and the revisions that businesses hand in, without
 * writing anything. Apart from the entry, which reports whether the caller may use this source at
 * all, the reads go through `answer`, so the permission check comes before a row is touched. The
 * lists and the evidence share the revision shape that `describe` builds. The `snapshotHash` in
 * that shape is what the evidence read expects back, which ties the evidence to the revision the
 * operator saw listed. Counts and version numbers leave as strings.
 */
import { revisionStates } from '#business/products/productOwnerWorkspace.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { fail, int, oneOf, text, time, uuid } from '../../core/schema.ts';
import { businessOf, hashOfProductRevision, type Revision } from '../business/productDrafts.ts';
import { business_product_revisions, business_products, categoryOf } from '../business/products.ts';
import { answerPerson } from '../business/replies.ts';
import { madeForOperator, permissionsOf, requireOperator } from './operators.ts';

const source = 'businessProducts';
const permission = 'products.review';

/** What an operator may read about businesses. */
export const get_root_business_operations_entry_v1 = rpc({}, ctx => {
  // Somebody without a single permission is refused outright. An operator who holds others but not
  // this one still gets an answer, with access 'forbidden' and empty scopes and features.
  const held = permissionsOf(ctx.db, ctx.me);
  if (!held.size) fail('FORBIDDEN', '42501');
  const isAllowed = held.has(permission);
  const products = {
    source,
    route: source,
    permission,
    availability: 'ready',
    access: isAllowed ? 'allowed' : 'forbidden',
    scopes: isAllowed ? [{ kind: 'global' }] : [],
    features: isAllowed ? ['list', 'detail', 'counts', 'revision_index'] : [],
    reason: isAllowed ? null : 'FORBIDDEN',
  };
  return { schemaVersion: 1, ...madeForOperator(ctx), sources: [products] };
});

/**
 * The read comes in as a callback so that it can run after the permission check; calling it
 * earlier would read rows for somebody who may not see them.
 */
function answer(ctx: Ctx, read: (db: Database) => object) {
  requireOperator(ctx.db, ctx.me, permission);
  return answerPerson(ctx, source, read(ctx.db));
}

function describe(db: Database, revision: Revision) {
  const { id: revisionId, product_id: productId, state, content, created_at } = revision;
  const product = db(business_products).need(productId);
  // A product without a published revision gives a falsy value here, and so does an id that finds
  // no row. Both end as `publication: null` below.
  const published = product.published_revision_id && db(business_product_revisions).get(product.published_revision_id);
  return {
    kind: 'product_revision',
    productId,
    organizationId: product.organization_id,
    revisionId,
    state,
    revisionNumber: String(revision.number),
    draftVersion: String(revision.draft_version),
    snapshotHash: hashOfProductRevision(revision),
    label: content.name,
    createdAt: created_at,
    submittedAt: created_at,
    publication: published
      ? {
          revisionId: published.id,
          snapshotHash: hashOfProductRevision(published),
          state: product.publication_state,
          version: String(product.publication_version),
          publishedAt: product.published_at,
        }
      : null,
  };
}

/** How the last decision about a product stands, by the state of what was handed in last. */
const moderationOf = {
  submitted: 'pending',
  requires_changes: 'requires_changes',
  rejected: 'rejected',
  approved: 'approved',
  suspended: 'suspended',
  published: 'approved',
} as const satisfies Partial<Record<Revision['state'], string>>;

/**
 * Equal times are settled by the larger id, so the order has no ties. Of two revisions from the
 * same moment with ids 'b' and 'a', 'b' comes first, and a cursor standing at 'b' still lets 'a'
 * through to the next page.
 */
const isNewer = (one: Pick<Revision, 'id' | 'created_at'>, other: Pick<Revision, 'id' | 'created_at'>) =>
  one.created_at === other.created_at ? one.id > other.id : one.created_at > other.created_at;

const longestPage = 50;
/**
 * A limit outside 1 to 50 is refused, not cut down: 50 passes, 0 and 51 fail.
 */
const checkLimit = (limit: number) => (limit < 1 || limit > longestPage ? fail('VALIDATION_ERROR', '22023') : limit);
const state = { target_state: oneOf(...revisionStates).null };

/** A page of what businesses have handed in, the newest first. */
export const list_root_business_product_revisions_v1 = rpc(
  { ...state, target_cursor_submitted_at: time.null, target_cursor_revision_id: uuid.null, target_limit: int },
  (ctx, { target_state, target_cursor_submitted_at: created_at, target_cursor_revision_id: id, target_limit }) =>
    answer(ctx, db => {
      const limit = checkLimit(target_limit);
      // The time and the id make one cursor. Half of it would be taken for none by the filter
      // below and silently start again from the first page.
      if ((created_at === null) !== (id === null)) fail('VALIDATION_ERROR', '22023');
      // The cursor's own row isn't newer than itself, so it drops out here and isn't repeated at
      // the top of the next page.
      const rest = db(business_product_revisions)
        .where(target_state ? { state: target_state } : {})
        .filter(one => created_at === null || id === null || isNewer({ created_at, id }, one))
        .sort((one, other) => (isNewer(one, other) ? -1 : 1));
      const items = rest.slice(0, limit).map(one => describe(db, one));
      // With a limit of 50, 51 remaining rows give 50 items and a cursor, while exactly 50 give no
      // cursor and end the list.
      const hasMore = rest.length > limit;
      // An empty page has no last item; the empty object keeps the destructuring from throwing.
      const { submittedAt, revisionId } = items.at(-1) ?? {};
      return { items, hasMore, nextCursor: hasMore ? { submittedAt, revisionId } : null };
    }),
);

/**
 * The states are counted over revisions, not products, so a product with three rejected revisions
 * adds three to `rejected`. The filter changes `matching` alone, which without one equals
 * `revisions`.
 */
export const get_root_business_product_counts_v1 = rpc(state, (ctx, { target_state }) =>
  answer(ctx, db => {
    const all = db(business_product_revisions);
    const count = (one: Revision['state']) => String(all.where({ state: one }).length);
    return {
      products: String(db(business_products).size),
      revisions: String(all.size),
      submitted: count('submitted'),
      requiresChanges: count('requires_changes'),
      rejected: count('rejected'),
      approved: count('approved'),
      suspended: count('suspended'),
      published: count('published'),
      matching: target_state ? count(target_state) : String(all.size),
    };
  }),
);

/** A product by itself, whatever its business has handed in about it. */
export const get_root_business_product_v1 = rpc({ target_product_id: uuid }, (ctx, { target_product_id: productId }) =>
  answer(ctx, db => {
    const product = db(business_products).get(productId) ?? fail('NOT_FOUND', 'P0002');
    const revisions = db(business_product_revisions).where({ product_id: productId });
    // The highest number is the latest; without revisions this is undefined, and the answer falls
    // back to the product's slug, 'draft' and 'not_required'.
    const latest = revisions.toSorted((one, other) => other.number - one.number)[0];
    // What is published and what was handed in last may differ. With revision 2 published and 3
    // submitted, the label and status come from 2, while `moderationStatus` is 'pending' because
    // of 3.
    const shown = revisions.find(({ id }) => id === product.published_revision_id);
    return {
      kind: 'business_product',
      productId,
      organizationId: product.organization_id,
      label: (shown ?? latest)?.content.name ?? product.slug,
      status: shown ? product.publication_state : 'draft',
      moderationStatus: latest ? moderationOf[latest.state] : 'not_required',
      governance: 'versioned',
      updatedAt: latest?.created_at ?? product.published_at,
      revisionCount: String(revisions.length),
      submittedRevisionCount: String(revisions.filter(({ state }) => state === 'submitted').length),
      publication: latest ? describe(db, shown ?? latest).publication : null,
    };
  }),
);

/** What a business has handed in of one product, the latest first. */
export const list_root_business_product_revision_index_v1 = rpc(
  { target_product_id: uuid, target_before_revision_number: text.null, target_limit: int },
  (ctx, { target_product_id: productId, target_before_revision_number: before, target_limit }) =>
    answer(ctx, db => {
      const limit = checkLimit(target_limit);
      if (!db(business_products).get(productId)) fail('NOT_FOUND', 'P0002');
      // The given number itself is excluded. Of revisions 1 to 5, a `before` of '3' leaves 2 and
      // 1.
      const rest = db(business_product_revisions)
        .where({ product_id: productId })
        .filter(({ number }) => before === null || number < Number(before))
        .sort((one, other) => other.number - one.number);
      const items = rest.slice(0, limit).map(one => describe(db, one));
      const hasMore = rest.length > limit;
      // There is a last item whenever more remain, because the limit is at least 1.
      const nextBeforeRevisionNumber = hasMore ? items.at(-1)!.revisionNumber : null;
      return { productId, items, hasMore, nextBeforeRevisionNumber };
    }),
);

/** All that a business has handed in, with what it has written for the operators alone. */
export const get_root_business_product_revision_evidence_v1 = rpc(
  { target_product_id: uuid, target_revision_id: uuid, expected_snapshot_hash: text },
  (ctx, { target_product_id: product_id, target_revision_id: id, expected_snapshot_hash }) =>
    answer(ctx, db => {
      // Searching by both ids makes a revision of another product count as not found. That and a
      // hash that no longer matches end in the same conflict.
      const revision = db(business_product_revisions).find({ id, product_id });
      if (!revision || hashOfProductRevision(revision) !== expected_snapshot_hash) return fail('REVISION_CONFLICT');
      const { details } = revision;
      return {
        revision: describe(db, revision),
        submittedContent: describeContent(db, revision),
        structured: { state: details ? 'provided' : 'not_supplied', payload: details },
      };
    }),
);

/**
 * Takes the named fields out of the content and passes on what remains as it is, so a new content
 * field shows up in the evidence without a change here.
 */
function describeContent(db: Database, { product_id, content, details }: Revision) {
  const product = db(business_products).need(product_id);
  const { name, shortDescription, description, productType, offers, ...rest } = content;
  const { display_name: businessDisplayName } = businessOf(db, product);
  return {
    identity: { name, shortDescription, description, productType, businessDisplayName },
    category: categoryOf(db, product),
    ...rest,
    offers: offers.map(offer => {
      // Details may be missing altogether, or hold nothing for this offer. Either way both
      // statuses become 'unknown' and the price basis null.
      const written = details?.offers.find(({ id }) => id === offer.id);
      const { taxStatus = 'unknown', shippingStatus = 'unknown', priceBasis = null } = written ?? {};
      // Nobody here looks at the pages of sellers to see whether it is true.
      const source = { status: 'seller_asserted', ...offer.source };
      return { ...offer, source, taxStatus, shippingStatus, priceBasis };
    }),
    relatedProducts: [],
  };
}
