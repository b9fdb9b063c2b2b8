import { createHash } from 'node:crypto';
import { configureProduct } from '#business/product/configureProduct.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, text, uuid } from '../../core/schema.ts';
import { describeBusiness, findPublicBusiness } from './businesses.ts';
import { business_product_categories, categoryOf, listPublicProducts, type PublicProduct } from './products.ts';
import { answerEverybody } from './replies.ts';

const digestOf = (value: unknown) => createHash('sha256').update(JSON.stringify(value)).digest('hex');

const page = {
  ...{ target_business_slug: text, target_category_id: uuid.null, target_country_code: text.null },
  ...{ target_cursor: text.null, target_limit: int },
};

/** A page of what a business offers, the newest first, and in which categories it sorts that. */
export const get_public_business_profile_catalog_v3 = rpc(page, ({ db }, args) => {
  const { target_category_id: selectedCategoryId, target_country_code: countryCode, target_limit: pageSize } = args;
  if (pageSize < 1 || pageSize > 24) fail('INVALID_INPUT');
  const business = findPublicBusiness(db, { slug: args.target_business_slug });
  if (!business) return null;

  const all = listPublicProducts(db, business);
  const chosen = all.filter(({ product }) => [null, product.category_id].includes(selectedCategoryId));
  const snapshotDigest = digestOf([selectedCategoryId, countryCode, chosen.map(({ revision }) => revision.id)]);
  const from = args.target_cursor === null ? 0 : readCursor(args.target_cursor, snapshotDigest);
  const end = from + pageSize;

  function describe({ product, revision }: PublicProduct) {
    const { name, shortDescription, defaultVariantId } = revision.content;
    const configured = configureProduct(revision.content, defaultVariantId, countryCode);
    const [picture] = configured?.media ?? [];
    const offer = configured?.offer;
    return {
      ...{ productId: product.id, organizationId: business!.organization_id, businessSlug: business!.slug },
      ...{ slug: product.slug, name, shortDescription, defaultVariantId, publishedAt: product.published_at },
      ...{ category: categoryOf(db, product), revision: { id: revision.id }, source: 'published_revision' },
      image: picture ? { id: picture.id, altText: picture.altText, delivery: picture.delivery } : null,
      offer: offer
        ? {
            ...{ availability: offer.availability, priceDisplayMode: offer.priceDisplayMode, currency: offer.currency },
            ...{ amountMinor: offer.amountMinor, maximumAmountMinor: offer.maximumAmountMinor },
          }
        : null,
    };
  }

  const categories = db(business_product_categories)
    .where({ organization_id: business.organization_id })
    .sort((one, other) => one.position - other.position)
    .map(({ id, label }) => ({ id, label, count: all.filter(({ product }) => product.category_id === id).length }))
    .filter(({ count }) => count);
  return answerEverybody('businessProfileTaxonomyPublic', {
    kind: 'profile_taxonomy_catalog',
    taxonomy: null,
    scopeDigest: digestOf(all.map(({ revision }) => revision.id)),
    catalog: {
      profile: describeBusiness(business),
      catalog: {
        ...{ countryCode, selectedCategoryId, pageSize, total: chosen.length, sort: 'newest', snapshotDigest },
        ...{ categories, items: chosen.slice(from, end).map(describe) },
        nextCursor: end < chosen.length ? writeCursor(end, snapshotDigest) : null,
      },
    },
  });
});

const writeCursor = (from: number, digest: string) => Buffer.from(`${from} ${digest}`).toString('base64');

/** Pages of a list that has changed meanwhile don't fit together. */
function readCursor(cursor: string, digest: string): number {
  const [from, seen] = Buffer.from(cursor, 'base64').toString().split(' ');
  return seen === digest ? Number(from) : fail('INVALID_CURSOR');
}
