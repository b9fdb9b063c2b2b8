import { expect, test } from 'vitest';
import { type BusinessLinkTarget, buildBusinessLinkPath, parseBusinessLinkPath } from './businessLinkRoutes.ts';

const id = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b';
const business: BusinessLinkTarget = { businessSlug: 'Quay-1', productSlug: null, variantId: null, countryCode: null };
const rope: BusinessLinkTarget = { ...business, productSlug: 'rope' };

test.each<[string, BusinessLinkTarget]>([
  ['/business/@Quay-1', business],
  [`/business/@Quay-1?category=${id}`, { ...business, categoryId: id }],
  ['/business/@Quay-1/products/rope', rope],
  [`/business/@Quay-1/products/rope?variant=${id}&country=NL`, { ...rope, variantId: id, countryCode: 'NL' }],
])('%s can be built and read', (path, target) => {
  expect(buildBusinessLinkPath(target)).toBe(path);
  const { pathname, search } = new URL(path, 'https://corvela.example');
  expect(parseBusinessLinkPath(pathname, search)).toEqual(target);
});

test.each([
  ['/business/dashboard', ''],
  ['/business/@quay/people', ''],
  ['/business/@quay', `?variant=${id}`],
  ['/business/@quay', '?category=ropes'],
  ['/business/@quay/products/rope', '?country=NL&country=DE'],
  ['/business/@quay/products/rope', '?from=mail'],
])('%s%s is no business link', (path, query) => expect(parseBusinessLinkPath(path, query)).toBeNull());

test.each([
  { ...business, businessSlug: '../quay' },
  { ...business, countryCode: 'NL' },
  { ...rope, variantId: 'red' },
])('refuses to build a link for %j', target => expect(() => buildBusinessLinkPath(target)).toThrow('No business link'));
