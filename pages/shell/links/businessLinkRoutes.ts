import { hasOnlyParameters } from '#contract/links/linkQuery.ts';

/** What a business link leads to: the business itself, or one of its products. */
export interface BusinessLinkTarget {
  readonly businessSlug: string;
  readonly productSlug: string | null;
  readonly variantId: string | null;
  /** Two capital letters. */
  readonly countryCode: string | null;
  /** Only for the business itself. */
  readonly categoryId?: string;
}

const slug = '([a-z\\d][\\w-]{0,127})';
const path = new RegExp(`^/business/(?:@|%40)${slug}(?:/products/${slug})?/?$`, 'i');
const id = /^[\da-f]{8}-[\da-f]{4}-[1-8][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i;
const businessQuery: Record<string, RegExp> = { category: id };
const productQuery: Record<string, RegExp> = { variant: id, country: /^[a-z]{2}$/i };

/** Null for every address that is not exactly a business link. */
export function parseBusinessLinkPath(pathname: string, search = ''): BusinessLinkTarget | null {
  const [, businessSlug, productSlug = null] = path.exec(pathname) ?? [];
  if (!businessSlug) return null;
  const query = new URLSearchParams(search);
  const forms = productSlug ? productQuery : businessQuery;
  if (!hasOnlyParameters(query, ...Object.keys(forms))) return null;
  if ([...query].some(([name, value]) => !forms[name]?.test(value))) return null;
  const categoryId = query.get('category');
  return Object.freeze({
    businessSlug,
    productSlug,
    variantId: query.get('variant'),
    countryCode: query.get('country')?.toUpperCase() ?? null,
    ...(categoryId && { categoryId }),
  });
}

/** Raises for a target that no link can name. */
export function buildBusinessLinkPath(target: BusinessLinkTarget): string {
  const { businessSlug, productSlug, variantId, countryCode, categoryId } = target;
  const pathname = `/business/@${businessSlug}${productSlug === null ? '' : `/products/${productSlug}`}`;
  const query = new URLSearchParams({
    ...(categoryId && { category: categoryId }),
    ...(variantId && { variant: variantId }),
    ...(countryCode && { country: countryCode }),
  });
  if (!parseBusinessLinkPath(pathname, `${query}`)) throw new Error(`No business link leads to ${pathname}?${query}`);
  return query.size ? `${pathname}?${query}` : pathname;
}
