/*
 * Builds the app's own address of a product's page from the slugs of the business and the product.
 * Unless told which variant and country were shown, it passes null for both.
 */
import { buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import type { findPublicProduct } from './findPublicProduct.ts';

interface Shown {
  readonly variantId: string | null;
  readonly countryCode: string | null;
}

/** Leads people to its page from a notice. */
export function linkToProduct(
  { business, product }: NonNullable<ReturnType<typeof findPublicProduct>>,
  shown: Shown = { variantId: null, countryCode: null },
): string {
  return `zuvan:/${buildBusinessLinkPath({ businessSlug: business.slug, productSlug: product.slug, ...shown })}`;
}
