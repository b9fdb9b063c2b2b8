import { findDetailFault } from '#business/products/findDetailFault.ts';
import {
  coreNames,
  isCoreValue,
  isWholePrice,
  offeredNames,
  type ProductCore,
  priceOf,
} from '#business/products/productCore.ts';
import { productPublishers } from '#business/products/productRoles.ts';
import type { StructuredProductDetails } from '#business/products/structuredProductDetails.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, json, text, uuid } from '../../core/schema.ts';
import { toContent } from './productContent.ts';
import {
  type AsOwner,
  admitEditor,
  answerOwner,
  business_product_drafts,
  businessOf,
  describeOwn,
  draftOf,
  findProduct,
  hashOfProductRevision,
  latestRevision,
  ofBusiness,
  ofProduct,
  type Product,
} from './productDrafts.ts';
import { isReadyPicture, measureUpload, publishPictures } from './productPictures.ts';
import { business_product_revisions, business_products } from './products.ts';
import { forgetReviews } from './reviewNews.ts';
import { writeOnce } from './writeOnce.ts';

interface Applied {
  readonly requestId: string;
  readonly organizationId: string;
  readonly productId: string;
  readonly operation: 'create' | 'save_core' | 'save_structured' | 'submit' | 'publish';
  readonly createdAt: string;
  readonly draftVersion: string;
  readonly revision: { revisionId: string; revisionNumber: string; snapshotHash: string } | null;
  readonly publicationVersion: string | null;
}

interface Asked extends AsOwner {
  readonly target_request_id: string;
}

type Done = Pick<Applied, 'operation'> & Partial<Pick<Applied, 'revision' | 'publicationVersion'>>;

/** Answers what was done, and how the product stands by now. */
function change<Args extends Asked>(
  ctx: Ctx,
  args: Args,
  write: () => Done & { readonly product: Product },
  roles?: Parameters<typeof admitEditor>[2],
) {
  const { db } = ctx;
  const role = admitEditor(ctx, args, roles);
  const applied = writeOnce(ctx, args, (): Applied => {
    const { product, operation, revision = null, publicationVersion = null } = write();
    return {
      requestId: args.target_request_id,
      organizationId: product.organization_id,
      productId: product.id,
      operation,
      createdAt: currentTime(),
      draftVersion: String(draftOf(db, product).version),
      revision,
      publicationVersion,
    };
  });
  const product = db(business_products).get(applied.productId) ?? fail('BUSINESS_PRODUCT_UNAVAILABLE', 'P0002');
  const current = describeOwn(db, product, role);
  return answerOwner(ctx, 'businessProductOwner', { kind: 'product_owner_result', applied, current });
}

/** Refuses what no product may say of itself. */
function checkCore(core: ProductCore): ProductCore {
  for (const name of coreNames) {
    if (isCoreValue(name, core[name])) continue;
    fail(name.endsWith('Url') ? 'INVALID_PRODUCT_URL' : 'INVALID_PRODUCT_FIELDS');
  }
  return core;
}

/** Each product of a business has an address of its own, those that nobody sees yet included. */
function claimSlug(db: Database, product: Pick<Product, 'organization_id'> & { id?: string }, slug: string): void {
  const { organization_id, id } = product;
  const others = db(business_products).where(one => one.organization_id === organization_id && one.id !== id);
  if (others.some(one => one.slug === slug || draftOf(db, one).core.slug === slug)) fail('SLUG_CONFLICT', '23505');
}

export const create_business_product_owner_draft_v1 = rpc(
  { ...ofBusiness, target_initial_fields: json<unknown>(), target_request_id: uuid },
  (ctx, args) =>
    change(ctx, args, () => {
      const { target_initial_fields: given, target_organization_id: organization_id } = args;
      if (!isRecord(given) || Object.keys(given).length !== coreNames.length) return fail('INVALID_PRODUCT_FIELDS');
      const core = checkCore(given as unknown as ProductCore);
      if (!isWholePrice(priceOf(core))) fail('INVALID_PRODUCT_PRICE');
      claimSlug(ctx.db, { organization_id }, core.slug);
      const product = ctx.db(business_products).insert({ organization_id, slug: core.slug });
      ctx.db(business_product_drafts).insert({ product_id: product.id, core, details: null });
      return { product, operation: 'create' };
    }),
);

type Draft = ReturnType<typeof draftOf>;

/** Refuses to change what isn't any more what the person has seen. */
function openDraft(db: Database, args: Parameters<typeof findProduct>[1] & { target_expected_draft_version: string }) {
  const product = findProduct(db, args);
  const draft = draftOf(db, product);
  if (String(draft.version) !== args.target_expected_draft_version) fail('VERSION_CONFLICT', '40001');
  return { product, draft };
}

export const save_business_product_owner_draft_v1 = rpc(
  { ...ofProduct, target_expected_draft_version: text, target_command: json<unknown>(), target_request_id: uuid },
  (ctx, args) =>
    change(ctx, args, () => {
      const { db } = ctx;
      const { product, draft } = openDraft(db, args);
      const command = isRecord(args.target_command) ? args.target_command : {};
      const isCore = command.kind === 'core';
      if (!isCore && command.kind !== 'structured') fail('VALIDATION_ERROR');
      const changes = isCore
        ? changeCore(db, product, draft, command.patch)
        : changeDetails(db, product, command.structured);
      db(business_product_drafts).update({ product_id: product.id }, { ...changes, version: draft.version + 1 });
      return { product, operation: isCore ? 'save_core' : 'save_structured' };
    }),
);

function changeCore(db: Database, product: Product, { core, details }: Draft, patch: unknown): Partial<Draft> {
  if (!isRecord(patch) || !Object.keys(patch).length) return fail('INVALID_PRODUCT_PATCH');
  const names = Object.keys(patch);
  if (names.some(name => !coreNames.some(one => one === name))) fail('PRODUCT_FIELD_FORBIDDEN');
  if (details && names.some(name => offeredNames.some(one => one === name))) fail('STRUCTURED_OFFER_REQUIRED');
  const next = checkCore({ ...core, ...patch });
  if (!details && !isWholePrice(priceOf(next))) fail('INVALID_PRODUCT_PRICE');
  if (next.slug !== core.slug) claimSlug(db, product, next.slug);
  // What everybody sees keeps its address until the new one is published.
  if (!product.published_revision_id) db(business_products).update({ id: product.id }, { slug: next.slug });
  return { core: next };
}

function changeDetails(db: Database, product: Product, given: unknown): Partial<Draft> {
  const fault = findDetailFault(given);
  if (fault) fail(fault.code);
  const details = given as StructuredProductDetails;
  const areReady = details.mediaAssignments.every(({ mediaId }) => isReadyPicture(db, product, mediaId));
  if (!areReady) fail('BUSINESS_PRODUCT_MEDIA_NOT_READY');
  return { details };
}

export const submit_business_product_owner_revision_v1 = rpc(
  { ...ofProduct, target_expected_draft_version: text, target_request_id: uuid },
  (ctx, args) =>
    change(ctx, args, () => {
      const { db } = ctx;
      const { product, draft } = openDraft(db, args);
      const last = latestRevision(db, product.id);
      if (last?.draft_version === draft.version) fail('REVISION_CONFLICT');
      const revision = db(business_product_revisions).insert({
        product_id: product.id,
        slug: draft.core.slug,
        number: (last?.number ?? 0) + 1,
        draft_version: draft.version,
        state: 'submitted' as const,
        content: toContent(draft.core, draft.details, mediaId => measureUpload(db, product, mediaId)),
        details: draft.details,
      });
      forgetReviews(db, 'product', product.id);
      return { product, operation: 'submit', revision: nameRevision(revision) };
    }),
);

const nameRevision = (revision: Parameters<typeof hashOfProductRevision>[0]) => ({
  revisionId: revision.id,
  revisionNumber: String(revision.number),
  snapshotHash: hashOfProductRevision(revision),
});

export const publish_business_product_owner_revision_v1 = rpc(
  {
    ...ofProduct,
    target_revision_id: uuid,
    expected_snapshot_hash: text,
    target_request_id: uuid,
    target_expected_published_revision_id: uuid.null,
  },
  (ctx, args) =>
    change(
      ctx,
      args,
      () => {
        const { db } = ctx;
        const product = findProduct(db, args);
        const revision = latestRevision(db, product.id);
        if (revision?.id !== args.target_revision_id) return fail('REVISION_CONFLICT');
        if (hashOfProductRevision(revision) !== args.expected_snapshot_hash) fail('REVISION_CONFLICT');
        if (revision.draft_version !== draftOf(db, product).version) fail('REVISION_CONFLICT');
        if (revision.state !== 'approved' && revision.state !== 'published') fail('REVISION_STATE_CONFLICT');
        const { published_revision_id: before, publication_state: state } = product;
        if (before !== args.target_expected_published_revision_id) fail('PUBLICATION_CONFLICT');
        if (before && (state === 'suspended' || state === 'archived')) fail('PUBLICATION_CONFLICT');
        if (!leadsHome(db, product, revision.content.offers)) fail('BUSINESS_DESTINATION_UNVERIFIED');
        publishPictures(ctx, revision);

        const publication_version = before ? product.publication_version + 1 : 1;
        const slug = revision.slug ?? product.slug;
        const published_at = currentTime();
        db(business_products).update(
          { id: product.id },
          {
            published_revision_id: revision.id,
            published_at,
            updated_at: published_at,
            slug,
            name: revision.content.name,
            status: 'published',
            publication_state: 'published',
            publication_version,
          },
        );
        db(business_product_revisions).update({ id: revision.id }, { state: 'published' });
        db(business_product_drafts).update({ product_id: product.id }, { base_revision_id: revision.id });
        return {
          product,
          operation: 'publish',
          revision: nameRevision(revision),
          publicationVersion: String(publication_version),
        } as const;
      },
      productPublishers,
    ),
);

/** Nobody is sent to a shop that isn't known to be the business's own: its website stands for that here. */
function leadsHome(
  db: Database,
  product: Product,
  offers: readonly { destination: { domain: string } | null }[],
): boolean {
  const home = URL.parse(businessOf(db, product).website_url ?? '')?.hostname.replace(/^www\./, '');
  return offers.every(
    ({ destination }) =>
      !destination || (home !== undefined && (destination.domain === home || destination.domain.endsWith(`.${home}`))),
  );
}
