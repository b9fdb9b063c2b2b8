import { beforeAll, expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { business_product_revisions, business_products } from '#local/backend/modules/business/products.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import { createProductService, type WantedDestination } from './productService.ts';
import type { PublishedProduct } from './publishedProduct.ts';
import { resolveProductConfiguration } from './resolveProductConfiguration.ts';

const world = openSmallWorld();
beforeAll(() => addWorkshop(world.db));

const fener = { businessSlug: 'Atolye-Isik', productSlug: 'Fener', variantId: null, countryCode: null };
const everybody = createProductService({ getClient: () => world.nobody });

async function readFener(): Promise<PublishedProduct> {
  const product = dataOf(await everybody.getPublishedProduct(fener));
  if (product === 'missing') throw new Error('The lamp is gone.');
  return product;
}

test('reads a product for somebody who is not signed in, however its address is written', async () => {
  const { identity, variants, relatedProducts } = await readFener();
  expect(identity).toMatchObject({ businessDisplayName: 'Atölye Işık', verifiedBusiness: true, slug: 'fener' });
  expect(variants).toHaveLength(5);
  expect(relatedProducts.map(({ slug }) => slug)).not.toContain('fener');
  expect(dataOf(await everybody.getPublishedProduct({ ...fener, productSlug: 'torch' }))).toBe('missing');
});

test('takes no answer that is not as agreed, or about another product', async () => {
  const id = steadyId('revision fener');
  const { content } = world.db(business_product_revisions).get(id)!;
  const offers = content.offers.map(offer => ({ ...offer, currency: 'lira' }));
  world.db(business_product_revisions).update({ id }, { content: { ...content, offers } });
  expect(await everybody.getPublishedProduct(fener)).toMatchObject({ ok: false, error: { code: 'UNAVAILABLE' } });
  world.db(business_product_revisions).update({ id }, { content });
});

test('shows a product without what can’t be read of it', async () => {
  const id = steadyId('revision fener');
  const { content } = world.db(business_product_revisions).need(id);
  const broken = { ...content, highlights: [...content.highlights, { id: 'none' }], conditions: undefined };
  world.db(business_product_revisions).update({ id }, { content: broken as never });
  const { highlights, conditions, offers } = await readFener();
  expect([highlights, conditions, offers]).toEqual([content.highlights, [], content.offers]);
  world.db(business_product_revisions).update({ id }, { content });
});

test('confirms the page of the seller only as it was shown', async () => {
  const product = await readFener();
  const { variant, offer } = resolveProductConfiguration(product, product.defaultVariantId, null)!;
  const shown: WantedDestination = {
    productId: product.identity.productId,
    revisionId: product.revision.id,
    offerId: offer!.id,
    variantId: variant!.id,
    countryCode: null,
    ...offer!.destination!,
  };
  expect(dataOf(await everybody.resolveDestination(shown))).toBe('https://atolye-isik.example/fener');
  const others: Partial<WantedDestination>[] = [
    { url: 'https://atolye-isik.example/fener/' },
    { domain: 'elsewhere.example' },
    { domainRevision: '2' },
    { revisionId: steadyId('an older one') },
    { variantId: product.variants.at(-1)!.id },
    { countryCode: 'DE' },
  ];
  for (const other of others) {
    const answer = await everybody.resolveDestination({ ...shown, ...other });
    expect(answer, JSON.stringify(other)).toMatchObject({ ok: false, error: { code: 'SELLER_PAGE_UNCONFIRMED' } });
  }
  const mend = world.trouble.refuse('rpc/resolve_public_business_product_destination', 500);
  expect(await everybody.resolveDestination(shown)).toMatchObject({ ok: false, error: { code: 'UNAVAILABLE' } });
  mend();
  world.db(business_products).update({ slug: 'fener' }, { published_revision_id: null });
  expect(await everybody.resolveDestination(shown)).toMatchObject({ ok: false });
  expect(dataOf(await everybody.getPublishedProduct(fener))).toBe('missing');
  world.db(business_products).update({ slug: 'fener' }, { published_revision_id: shown.revisionId });
});
