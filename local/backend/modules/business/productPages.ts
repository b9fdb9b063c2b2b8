import type { PublishedProduct } from '#business/product/publishedProduct.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { text, uuid } from '../../core/schema.ts';
import { findPublicBusiness } from './businesses.ts';
import { findPublicProduct } from './findPublicProduct.ts';
import { countOrganic, countVisit } from './organicMetrics.ts';
import { business_products, categoryOf, describeContent, listPublicProducts, type PublicProduct } from './products.ts';
import { findShown, shownColumn } from './shownProducts.ts';

/** How many others of the same business stand below a product. */
const mostRelated = 4;

const product = { target_business_slug: text, target_product_slug: text, target_country_code: text.null };

export const get_public_business_product_v2 = rpc(product, ({ db, uid }, args): PublishedProduct | null => {
  const business = findPublicBusiness(db, { slug: args.target_business_slug });
  const found =
    business && describePublishedProduct(db, business, ({ product }) => product.slug === args.target_product_slug);
  if (!found) return null;
  countVisit(db, uid, business.organization_id, found.identity.productId);
  return found;
});

/** All that a business says about one of its products. */
export function describePublishedProduct(
  db: Database,
  business: NonNullable<ReturnType<typeof findPublicBusiness>>,
  isWanted: (one: PublicProduct) => boolean,
): PublishedProduct | null {
  const all = listPublicProducts(db, business);
  const found = all.find(isWanted);
  if (!found) return null;
  const { name, shortDescription, description, productType, ...content } = describeContent(found.revision);
  return {
    identity: {
      productId: found.product.id,
      organizationId: business.organization_id,
      businessSlug: business.slug,
      businessDisplayName: business.display_name,
      verifiedBusiness: business.is_verified,
      name,
      slug: found.product.slug,
      shortDescription,
      description,
      productType,
    },
    revision: { id: found.revision.id },
    category: categoryOf(db, found.product),
    ...content,
    relatedProducts: all
      .filter(other => other !== found)
      .slice(0, mostRelated)
      .map(({ product: { id, slug }, revision: { content } }) => ({
        productId: id,
        businessSlug: business.slug,
        slug,
        name: content.name,
        shortDescription: content.shortDescription,
      })),
  };
}

/** Where somebody can be led who isn't signed in. Null once nobody can see the product any more. */
export const prepare_public_business_product_share_v1 = rpc({ target: shownColumn }, (ctx, { target }) => {
  if (!findPublicProduct(ctx.db, target.productId)) return null;
  const { business, product, revision } = findShown(ctx, target);
  const { name } = revision.content;
  return { target, product: { identity: { name, businessSlug: business.slug, slug: product.slug } } };
});

const destination = {
  target_product_id: uuid,
  target_revision_id: uuid,
  target_offer_id: uuid,
  target_variant_id: uuid.null,
  target_country_code: text.null,
  expected_destination_url: text,
  expected_domain_revision: text,
};

/** Where an offer leads, for somebody who was shown just that. Null as soon as anything of it has changed. */
export const resolve_public_business_product_destination = rpc(destination, ({ db }, args) => {
  const { target_product_id: productId, target_revision_id: revisionId, target_offer_id: offerId } = args;
  const { target_variant_id: variantId, target_country_code: countryCode } = args;
  const row = db(business_products).get(productId);
  const business = row && findPublicBusiness(db, { organization_id: row.organization_id });
  const found = business && listPublicProducts(db, business).find(({ product }) => product.id === productId);
  if (found?.revision.id !== revisionId) return null;
  const { offers, variants } = found.revision.content;
  const offer = offers.find(({ id }) => id === offerId);
  if (!offer?.destination || (variantId !== null && !variants.some(({ id }) => id === variantId))) return null;
  const { url, domain, domainRevision } = offer.destination;
  const isMeant = offer.variantId === null || offer.variantId === variantId;
  const isSame = url === args.expected_destination_url && domainRevision === args.expected_domain_revision;
  if (!isMeant || !isSame || offer.countryCode !== countryCode) return null;
  countOrganic(db, found.product.organization_id, 'clicks');
  return { schemaVersion: 1, productId, revisionId, offerId, variantId, countryCode, url, domain, domainRevision };
});
