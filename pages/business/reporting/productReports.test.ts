import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { business_profiles } from '#local/backend/modules/business/businesses.ts';
import { business_product_report_intakes } from '#local/backend/modules/business/productReports.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import type { ShownProduct } from '../product/shownProduct.ts';
import { createProductReportService } from './productReportService.ts';
import type { Report } from './report.ts';

const world = openSmallWorld({ each: true });
beforeEach(() => addWorkshop(world.db));

const target: ShownProduct = {
  schemaVersion: 1,
  kind: 'product',
  productId: steadyId('product fener'),
  variantId: null,
  countryCode: null,
  revisionId: steadyId('revision fener'),
};
const reportsOf = (person: 'ada' | 'ben') => createProductReportService(sampleBackend(world[person]));

type Given = Partial<Report> & { readonly target?: ShownProduct };

async function report({ target: about = target, ...given }: Given = {}, person: 'ada' | 'ben' = 'ada') {
  const { contextDigest } = dataOf(await reportsOf(person).getContext(target)).data;
  const said = { reason: 'It bites', details: 'Twice.\nIn the hand.', requestId: crypto.randomUUID() };
  return reportsOf(person).submit(about, { contextDigest, ...said, ...given });
}

test('all who report a product join one case, and the same report counts once', async () => {
  const requestId = crypto.randomUUID();
  const first = await report({ requestId });
  expect(await report({ requestId })).toEqual(first);
  expect(dataOf(await report({}, 'ben')).reportId).toBe(dataOf(first).reportId);
  expect(world.db(business_product_report_intakes).size).toBe(2);
  expect(await report({ requestId, reason: 'It barks' })).toMatchObject({ error: { code: 'IDEMPOTENCY_MISMATCH' } });
});

test.each<[code: string, Given]>([
  ['INVALID_INPUT', { reason: '🐟' }],
  ['INVALID_INPUT', { reason: 'a\nb' }],
  ['INVALID_INPUT', { details: 'x'.repeat(1_001) }],
  ['REVISION_CONFLICT', { target: { ...target, revisionId: steadyId('another') } }],
  ['VARIANT_UNAVAILABLE', { target: { ...target, variantId: steadyId('another') } }],
  ['PRODUCT_UNAVAILABLE', { target: { ...target, productId: steadyId('another') } }],
])('%s for %j', async (code, given) => {
  expect(await report(given)).toMatchObject({ ok: false, error: { code } });
});

test('nobody reports what they haven’t seen, nor more than a few at once', async () => {
  const { contextDigest } = dataOf(await reportsOf('ada').getContext(target)).data;
  world.db(business_profiles).update({ slug: 'atolye-isik' }, { display_name: 'Işık' });
  expect(await report({ contextDigest })).toMatchObject({ error: { code: 'CONTEXT_STALE' } });
  for (let time = 0; time < 5; time++) dataOf(await report());
  expect(await report()).toMatchObject({ error: { code: 'RATE_LIMITED' } });
});
