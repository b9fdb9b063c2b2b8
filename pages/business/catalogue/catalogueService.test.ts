import { beforeAll, expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { business_profiles } from '#local/backend/modules/business/businesses.ts';
import { business_product_revisions, business_products } from '#local/backend/modules/business/products.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { createCatalogueService } from './catalogueService.ts';

const world = openSmallWorld();
beforeAll(() => {
  addWorkshop(world.db);
  const { id: _, ...card } = world.db(business_products).find({ slug: 'old-lamps' })!;
  const { content } = world.db(business_product_revisions).get(card.published_revision_id!)!;
  for (let number = 1; number <= 8; number += 1) {
    const { id } = world.db(business_products).insert({ ...card, slug: `card-${number}`, published_revision_id: null });
    const { id: published_revision_id } = world.db(business_product_revisions).insert({ product_id: id, content });
    world.db(business_products).update({ id }, { published_revision_id });
  }
});

const service = createCatalogueService({ getClient: () => world.nobody });
const all = { businessSlug: 'atolye-isik', categoryId: null, pages: 1 };

test('reads page after page, the newest first, and each product once', async () => {
  const first = dataOf(await service.getCatalog(all))!.data;
  expect(first).toMatchObject({ total: 15, hasMore: true, pages: 1 });
  expect(first.items[0]).toMatchObject({ slug: 'fener', offer: { amountMinor: 129_000, currency: 'TRY' } });
  const second = dataOf(await service.getCatalog({ ...all, pages: 5 }))!.data;
  expect(second).toMatchObject({ hasMore: false, pages: 2 });
  expect(new Set(second.items.map(({ slug }) => slug)).size).toBe(15);
});

test('shows one category, and nothing of a business that is no longer public', async () => {
  const { categories } = dataOf(await service.getCatalog(all))!.data;
  const lamps = categories.find(({ label }) => label === 'Lamps')!;
  expect(lamps.count).toBe(2);
  const { items } = dataOf(await service.getCatalog({ ...all, categoryId: lamps.id }))!.data;
  expect(items.map(({ slug }) => slug)).toEqual(['fener', 'harbour-light']);
  world.db(business_profiles).update({ slug: 'atolye-isik' }, { public_status: 'suspended' });
  expect(dataOf(await service.getCatalog(all))).toBeNull();
});
