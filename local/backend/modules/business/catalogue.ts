import { rpc } from '../../core/module.ts';
import { fail, int, text, uuid } from '../../core/schema.ts';
import { describeBusiness, findPublicBusiness } from './businesses.ts';
import { findPublication } from './categories.ts';
import { describeProduct, describeState, listPublicProducts } from './products.ts';
import { answerEverybody, cutPage } from './replies.ts';

const page = {
  target_business_slug: text,
  target_category_id: uuid.null,
  target_country_code: text.null,
  target_cursor: text.null,
  target_limit: int,
};

/** A page of what a business offers, the newest first, and in which categories it sorts that. */
export const get_public_business_profile_catalog_v3 = rpc(page, ({ db }, args) => {
  const { target_category_id: selectedCategoryId, target_country_code: countryCode, target_limit: pageSize } = args;
  if (pageSize < 1 || pageSize > 24) fail('INVALID_INPUT');
  const business = findPublicBusiness(db, { slug: args.target_business_slug });
  if (!business) return null;

  const all = business.show_products ? listPublicProducts(db, business) : [];
  const publication = findPublication(db, business.organization_id);
  const categories = (publication?.categories ?? []).map(({ categoryId: id, label, productIds }) => {
    const items = all.filter(({ product }) => productIds.includes(product.id));
    return { id, label, items, count: items.length };
  });
  const chosen = selectedCategoryId ? (categories.find(({ id }) => id === selectedCategoryId)?.items ?? []) : all;
  const state = [selectedCategoryId, countryCode, chosen.map(({ revision }) => revision.id)];
  const { items, ...cut } = cutPage(chosen, args.target_cursor, pageSize, state);
  return answerEverybody('businessProfileTaxonomyPublic', {
    kind: 'profile_taxonomy_catalog',
    ...describeState(db, business),
    catalog: {
      profile: describeBusiness(business),
      catalog: {
        ...cut,
        countryCode,
        selectedCategoryId,
        sort: 'newest',
        categories: categories.flatMap(({ items, ...category }) => (items.length ? category : [])),
        items: items.map(product => describeProduct(db, business, product, countryCode)),
      },
    },
  });
});
