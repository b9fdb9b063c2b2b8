/*
 * Answers the public content of a business page: its published presentation, one page of its
 * posts, and the products that either of them names. The business is found by its slug, and null
 * is the answer if there is none to show. Posts are cut to a page first, because the products to
 * describe depend on which posts are on it.
 */
import { listProducts } from '#business/presentation/presentationContent.ts';
import { rpc } from '../../core/module.ts';
import { fail, id, int, list, now, table, text, uuid } from '../../core/schema.ts';
import { findPublicBusiness } from './businesses.ts';
import { describePublishedPresentation } from './presentations.ts';
import { describeProduct, describeState, listPublicProducts } from './products.ts';
import { answerEverybody, cutPage, digestOf } from './replies.ts';

export const business_posts = table({
  id,
  organization_id: uuid.refs('business_profiles', 'cascade'),
  body: text,
  /** What the post is about. */
  product_ids: list(uuid).default([]),
  published_at: now,
});

const wish = {
  target_business_slug: text,
  target_country_code: text.null,
  target_posts_cursor: text.null,
  target_posts_limit: int,
};

/** How a business presents itself and what it has written, the newest first, with the products that it names. */
export const get_public_business_profile_content_v2 = rpc(wish, ({ db }, args) => {
  const { target_country_code: countryCode, target_posts_limit: pageSize } = args;
  // From 1 to 24 posts; 0 or 25 is refused before anything is read.
  if (pageSize < 1 || pageSize > 24) fail('INVALID_INPUT');
  const business = findPublicBusiness(db, { slug: args.target_business_slug });
  if (!business) return null;

  const { organization_id: organizationId, slug: businessSlug } = business;
  // All posts, not just this page: the total and the digest are taken from them, so neither
  // depends on the cursor.
  const all = db(business_posts)
    .where({ organization_id: organizationId })
    .sort((one, other) => other.published_at.localeCompare(one.published_at));
  const { items, ...page } = cutPage(all, args.target_posts_cursor, pageSize);
  const presentation = describePublishedPresentation(db, business);
  // A set, as a post and the presentation may name the same product. One that isn't public keeps
  // its id in the post but is missing from the referenced products.
  const named = new Set([...items.flatMap(({ product_ids }) => product_ids), ...listProducts(presentation)]);
  const products = listPublicProducts(db, business);
  return answerEverybody('businessProfileTaxonomyPublic', {
    kind: 'profile_taxonomy_content',
    ...describeState(db, business),
    content: {
      schemaVersion: 1,
      organizationId,
      businessSlug,
      countryCode,
      snapshotDigest: digestOf(all),
      presentation,
      referencedProducts: products
        .filter(({ product }) => named.has(product.id))
        .map(product => describeProduct(db, business, product, countryCode)),
      posts: {
        ...page,
        total: all.length,
        items: items.map(({ id, body, product_ids: productIds, published_at: publishedAt }) => ({
          id,
          body,
          productIds,
          publishedAt,
        })),
      },
    },
  });
});
