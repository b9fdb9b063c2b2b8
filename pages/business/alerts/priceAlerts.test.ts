import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { tellOfCheaperProducts } from '#local/backend/modules/business/priceAlerts.ts';
import { business_product_revisions } from '#local/backend/modules/business/products.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import type { ShownProduct } from '../product/shownProduct.ts';
import { createPriceAlertService } from './priceAlertService.ts';

const world = openSmallWorld({ each: true });
beforeEach(() => addWorkshop(world.db));

const revisionId = steadyId('revision fener');
const target: ShownProduct = {
  schemaVersion: 1,
  kind: 'product',
  productId: steadyId('product fener'),
  revisionId,
  countryCode: null,
  variantId: steadyId('fener ink plug'),
};
const turn = (isOn: boolean, version: string, id = crypto.randomUUID()) =>
  createPriceAlertService(sampleBackend(world.ada)).setEnabled(target, isOn, version, id);

function sell(amountMinor: number) {
  const { content } = world.db(business_product_revisions).get(revisionId)!;
  const offers = content.offers.map(offer => ({ ...offer, amountMinor }));
  world.db(business_product_revisions).update({ id: revisionId }, { content: { ...content, offers } });
  tellOfCheaperProducts(world.db);
}
const heard = () =>
  world
    .db(notifications)
    .where()
    .map(({ safe_metadata, deep_link }) => [safe_metadata.amount_minor, deep_link]);

test('people hear of every drop once, and of nothing else', async () => {
  dataOf(await turn(true, '0'));
  for (const price of [120_000, 120_000, 150_000, 140_000]) sell(price);
  const way = `zuvan://business/@atolye-isik/products/fener?variant=${target.variantId}`;
  expect(heard()).toEqual([
    [120_000, way],
    [140_000, way],
  ]);
  dataOf(await turn(false, '1'));
  sell(1_000);
  expect(heard()).toHaveLength(2);
});

test('the same change is made once, and none over what somebody hasn’t seen', async () => {
  const id = crypto.randomUUID();
  for (const _ of [1, 2]) expect(dataOf(await turn(true, '0', id)).data).toMatchObject({ isOn: true, version: '1' });
  expect(await turn(false, '0')).toMatchObject({ error: { code: 'VERSION_CONFLICT' } });
});
