/*
 * Looks up a product together with its business, provided both are public, and builds the app link
 * to its page. The link takes the result of the lookup, so callers must first rule out that
 * nothing was found.
 */
import { buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import type { Database } from '../../core/database.ts';
import { findPublicBusiness } from './businesses.ts';
import { business_products, listPublicProducts } from './products.ts';

/** A product that everybody can see, with its business. */
export function findPublicProduct(db: Database, productId: string) {
  const row = db(business_products).get(productId);
  const business = row && findPublicBusiness(db, { organization_id: row.organization_id });
  // Searching the public list, rather than using the row itself, leaves out products that exist
  // but aren't shown.
  const found = business && listPublicProducts(db, business).find(({ product }) => product.id === productId);
  return business && found && { business, ...found };
}

interface Shown {
  readonly variantId: string | null;
  readonly countryCode: string | null;
}

/** Leads people to its page from a notice. */
export function linkToProduct(
  { business, product }: NonNullable<ReturnType<typeof findPublicProduct>>,
  shown: Shown = { variantId: null, countryCode: null },
): string {
  // Without `shown` the link names neither a variant nor a country.
  return `zuvan:/${buildBusinessLinkPath({ businessSlug: business.slug, productSlug: product.slug, ...shown })}`;
}
