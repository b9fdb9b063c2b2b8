import { rpc } from '../../core/module.ts';
import { fail, int, text, uuid } from '../../core/schema.ts';
import { describeBusiness, findPublicBusiness } from './businesses.ts';
import { business_product_categories, describeProduct, listPublicProducts } from './products.ts';
import { answerEverybody, cutPage, digestOf } from './replies.ts';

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

  const all = business.show_products ? listPublicProducts(db, business) : [];
  const chosen = all.filter(({ product }) => [null, product.category_id].includes(selectedCategoryId));
  const state = [selectedCategoryId, countryCode, chosen.map(({ revision }) => revision.id)];
  const { items, ...cut } = cutPage(chosen, args.target_cursor, pageSize, state);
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
        ...{ ...cut, countryCode, selectedCategoryId, sort: 'newest', categories },
        items: items.map(product => describeProduct(db, business, product, countryCode)),
      },
    },
  });
});
