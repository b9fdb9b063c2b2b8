/*
 * Finds a product by its id and returns it with its business only when both are public, otherwise
 * nothing.
 */
import type { Database } from '../../core/database.ts';
import { findPublicBusiness } from './businesses.ts';
import { business_products, listPublicProducts } from './products.ts';

/** A product that everybody can see, with its business. */
export function findPublicProduct(db: Database, productId: string) {
  // The row serves only to find the business; what is returned comes from its public list.
  const row = db(business_products).get(productId);
  const business = row && findPublicBusiness(db, { organization_id: row.organization_id });
  const found = business && listPublicProducts(db, business).find(({ product }) => product.id === productId);
  return business && found && { business, ...found };
}
