import type { ProductCore } from '#business/products/productCore.ts';
import { productEditors } from '#business/products/productRoles.ts';
import type { StructuredProductDetails } from '#business/products/structuredProductDetails.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { fail, int, json, type Row, table, text, uuid } from '../../core/schema.ts';
import { business_profiles } from './businesses.ts';
import { fromContent } from './productContent.ts';
import { business_product_revisions, business_products } from './products.ts';
import { answerEverybody, digestOf } from './replies.ts';
import { admitMember, asked } from './teams.ts';

/** What a business is writing about a product. Only those who write it see it. */
export const business_product_drafts = table({
  product_id: uuid.pk.refs('business_products', 'cascade'),
  /** Rises with every change. */
  version: int.default(1),
  /** What everybody saw when it was begun. */
  base_revision_id: uuid.null,
  core: json<ProductCore>(),
  details: json<StructuredProductDetails>().null,
});

export type Product = Row<typeof business_products>;
export type Revision = Row<typeof business_product_revisions>;

/** Products that were published before anybody wrote them here have the draft that they would have come from. */
export function draftOf(db: Database, { id: product_id, slug, published_revision_id }: Product) {
  const known = db(business_product_drafts).get(product_id);
  if (known) return known;
  const revision = published_revision_id && db(business_product_revisions).get(published_revision_id);
  if (!revision) return fail('BUSINESS_PRODUCT_UNAVAILABLE', 'P0002');
  const draft = { product_id, version: 1, base_revision_id: revision.id };
  return db(business_product_drafts).insert({ ...draft, ...fromContent(revision.content, slug) });
}

export const latestRevision = (db: Database, product_id: string): Revision | undefined =>
  db(business_product_revisions)
    .where({ product_id })
    .sort((one, other) => other.number - one.number)[0];

/** What tells one revision from another that says something else. */
export const hashOfProductRevision = ({ content, slug }: Revision): string => digestOf([slug, content]);

/** The sign-in that somebody asks in. */
export interface InSession {
  readonly expected_subject_id: string;
  readonly expected_session_id: string;
}

export interface AsOwner extends InSession {
  readonly target_organization_id: string;
}

/** Refuses everybody who doesn't write the products of this business. */
export const admitEditor = (ctx: Ctx, args: AsOwner, roles: Parameters<typeof admitMember>[2] = productEditors) =>
  admitMember(ctx, args, roles);

export function findProduct(db: Database, args: AsOwner & { readonly target_product_id: string }): Product {
  const { target_product_id: id, target_organization_id: organization_id } = args;
  return db(business_products).find({ id, organization_id }) ?? fail('BUSINESS_PRODUCT_UNAVAILABLE', 'P0002');
}

export const answerOwner = <Data>({ me, session }: Ctx, source: string, data: Data) => ({
  ...answerEverybody(source, data),
  subjectId: me,
  sessionId: session,
});

/** A product as those who write it see it. */
export function describeOwn(db: Database, product: Product, membershipRole: string) {
  const { core, details, version, base_revision_id } = draftOf(db, product);
  const latest = latestRevision(db, product.id);
  const published = product.published_revision_id && db(business_product_revisions).get(product.published_revision_id);
  return {
    kind: 'product_owner_workspace',
    organizationId: product.organization_id,
    productId: product.id,
    membershipRole,
    draft: { version: String(version), basePublishedRevisionId: base_revision_id, fields: core },
    structured: { state: details ? 'provided' : 'not_supplied', payload: details },
    latestRevision: latest
      ? {
          revisionId: latest.id,
          revisionNumber: String(latest.number),
          snapshotHash: hashOfProductRevision(latest),
          draftVersion: String(latest.draft_version),
          state: latest.state,
          submittedAt: latest.created_at,
          publicReason: latest.public_reason,
        }
      : null,
    publication: published
      ? {
          revisionId: published.id,
          snapshotHash: hashOfProductRevision(published),
          version: String(product.publication_version),
          state: product.publication_state,
          publishedAt: product.published_at ?? published.created_at,
        }
      : null,
  };
}

export const ofBusiness = { target_organization_id: uuid, ...asked };
export const ofProduct = { ...ofBusiness, target_product_id: uuid };

export const get_business_product_owner_workspace_v1 = rpc(ofProduct, (ctx, args) => {
  const role = admitEditor(ctx, args);
  return answerOwner(ctx, 'businessProductOwner', describeOwn(ctx.db, findProduct(ctx.db, args), role));
});

/** In the order of their ids, so that a next page begins where the last one ended whatever has changed meanwhile. */
export const list_business_category_products_v1 = rpc(
  { ...ofBusiness, target_query: text, target_cursor: text.null, target_limit: int },
  (ctx, args) => {
    const { db } = ctx;
    admitEditor(ctx, args);
    const { target_organization_id: organization_id, target_limit: limit, target_cursor: cursor } = args;
    const query = args.target_query.trim();
    if (limit < 1 || limit > 50 || Array.from(query).length > 80 || /\p{Cc}/u.test(query)) fail('VALIDATION_ERROR');
    const all = db(business_products)
      .where({ organization_id })
      .map(product => ({ productId: product.id, label: draftOf(db, product).core.name.trim() }))
      .filter(({ label }) => label.toLocaleLowerCase().includes(query.toLocaleLowerCase()))
      .sort((one, other) => (one.productId < other.productId ? -1 : 1));
    const handleOf = (productId: string) => digestOf([organization_id, query, limit, productId]);
    const begin = cursor === null ? 0 : all.findIndex(({ productId }) => handleOf(productId) === cursor) + 1;
    if (cursor !== null && !begin) fail('INVALID_CURSOR');
    const items = all.slice(begin, begin + limit);
    const hasMore = begin + limit < all.length;
    return answerOwner(ctx, 'businessCategoryOwnerDiscovery', {
      kind: 'products',
      organizationId: organization_id,
      query,
      items,
      hasMore,
      nextCursor: hasMore ? handleOf(items.at(-1)!.productId) : null,
    });
  },
);

/** The business that a product belongs to, whether or not it has a public page. */
export const businessOf = (db: Database, { organization_id }: Product) => db(business_profiles).need(organization_id);
