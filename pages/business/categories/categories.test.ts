import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { getAccountSessionKey } from '#core/backend/sessionBinding.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { business_category_suggestions } from '#local/backend/modules/business/categorySuggestions.ts';
import { business_products } from '#local/backend/modules/business/products.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { workshop } from '#local/backend/world/products.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createCategoryReviewService } from '#operator/categories/categoryReviewService.ts';
import { createCatalogueService } from '../catalogue/catalogueService.ts';
import { createCategoryAiSetupService } from './categoryAiSetupService.ts';
import { createCategoryPublishingService, isPublishable } from './categoryPublishingService.ts';
import type { CategoryChange } from './categoryRecords.ts';
import { createCategoryWorkspaceService } from './categoryWorkspaceService.ts';

const world = openSmallWorld({ each: true });
const drafts = (person: 'ada' | 'ben' | 'cem') => createCategoryWorkspaceService(sampleBackend(world[person]));
const publishing = (person: 'ada' | 'ben') => createCategoryPublishingService(sampleBackend(world[person]));
const newId = () => crypto.randomUUID();

const [pots, cups] = [newId(), newId()];
const create = (slotNumber: number, newCategoryId: string, slug: string): CategoryChange => ({
  kind: 'create_category',
  slotNumber,
  newCategoryId,
  label: slug.toUpperCase(),
  slug,
});
const assign = (categoryId: string, productId: string): CategoryChange => ({
  kind: 'assign_product',
  categoryId,
  productId,
});

/** Ada changes what there is now. */
async function change(wish: CategoryChange) {
  const { data } = dataOf(await drafts('ada').getWorkspace(small.business));
  return drafts('ada').saveDraft(data, wish, newId());
}
const readStanding = async (person: 'ada' | 'ben' = 'ada') =>
  dataOf(await publishing(person).getEditor(small.business)).data;

let kettles: readonly string[];

/** What the workshop sells belongs to Ada’s business here, which has no categories yet. */
beforeEach(async () => {
  addWorkshop(world.db);
  const organization_id = small.business;
  kettles = world
    .db(business_products)
    .update({ organization_id: workshop.organization_id }, { organization_id })
    .map(({ id }) => id);
  expect(await change(create(1, pots, 'pots'))).toMatchObject({ ok: true });
});

test('somebody who was faster isn’t overwritten, and the same request is done once', async () => {
  const { data: seen } = dataOf(await drafts('ada').getWorkspace(small.business));
  const mend = world.trouble.loseReply('rpc/save_business_category_draft_v1');
  const request = newId();
  const wish = create(2, cups, 'cups');
  expect(await drafts('ada').saveDraft(seen, wish, request)).toMatchObject({ error: { code: 'NETWORK' } });
  mend();
  expect(await drafts('ada').saveDraft(seen, wish, request)).toMatchObject({ ok: true });
  expect(await drafts('ben').saveDraft(seen, assign(pots, kettles[0]!), newId())).toMatchObject({
    error: { code: 'VERSION_CONFLICT' },
  });
  expect(await drafts('cem').getWorkspace(small.business)).toMatchObject({ ok: false });
  await change({ kind: 'order_categories', categoryIds: [cups, pots] });
  await change({ kind: 'archive_category', categoryId: pots });
  const { data } = dataOf(await drafts('ada').getWorkspace(small.business));
  expect(data.categories).toMatchObject([{ label: 'CUPS' }]);
  expect(data.slots[0]).toEqual({ slotNumber: 1, currentCategoryId: null });
});

test.each<[string, CategoryChange]>([
  ['CATEGORY_SLOT_OCCUPIED', create(1, cups, 'cups')],
  ['VALIDATION_ERROR', create(8, cups, 'cups')],
  ['VALIDATION_ERROR', create(2, cups, 'pots')],
  ['VALIDATION_ERROR', { kind: 'update_category', categoryId: pots, label: ' ', slug: 'pots' }],
  ['VALIDATION_ERROR', { kind: 'order_categories', categoryIds: [] }],
  ['VALIDATION_ERROR', assign(pots, small.business)],
])('%s for %o', async (code, wish) => {
  expect(await change(wish)).toMatchObject({ error: { code } });
});

test('a product stands in one category, and a category holds six', async () => {
  await change(create(2, cups, 'cups'));
  for (const kettle of kettles.slice(0, 6)) expect(await change(assign(pots, kettle))).toMatchObject({ ok: true });
  expect(await change(assign(cups, kettles[0]!))).toMatchObject({ error: { code: 'VALIDATION_ERROR' } });
  expect(await change(assign(pots, kettles[6]!))).toMatchObject({ error: { code: 'CATEGORY_CAPACITY_EXCEEDED' } });
});

test('everybody sees the categories once an operator has approved them and their business has published them', async () => {
  const dora = createCategoryReviewService(sampleBackend(world.dora));
  const catalogue = createCatalogueService({ getClient: () => world.nobody });
  const listPublic = async () =>
    dataOf(await catalogue.getCatalog({ businessSlug: 'small-kettles', categoryId: null, pages: 1 }))!.data.categories;
  await change(assign(pots, kettles[0]!));

  const draft = await readStanding('ben');
  expect(await publishing('ben').submit(draft, newId())).toMatchObject({ ok: true });
  expect(await publishing('ada').submit(draft, newId())).toMatchObject({ error: { code: 'VERSION_CONFLICT' } });
  const [waiting] = dataOf(await dora.listQueue()).data.items;
  const { data: seen } = dataOf(await dora.getContext(waiting!));
  expect(seen).toMatchObject({ businessDisplayName: 'Small Kettles', canReview: true });
  expect(seen.referencedProducts).toMatchObject([{ card: { name: expect.any(String) } }]);
  expect(await dora.review(seen, 'approved', ' ', newId())).toMatchObject({ error: { code: 'VALIDATION_ERROR' } });
  expect(await dora.review(seen, 'approved', 'Clear.', newId())).toMatchObject({ ok: true });
  expect(await dora.review(seen, 'rejected', 'No.', newId())).toMatchObject({ error: { code: 'CONTEXT_STALE' } });
  const told = world.db(notifications).where({ notification_type: 'business_category_review' });
  expect(told.map(one => one.recipient_id).toSorted()).toEqual([smallPeople.ada.id, smallPeople.ben.id].toSorted());
  expect(await listPublic()).toEqual([]);

  const approved = await readStanding();
  const [revision] = approved.revisions;
  expect(revision).toMatchObject({ status: 'approved', decisionReason: 'Clear.' });
  expect(isPublishable(await readStanding('ben'), revision!)).toBe(false);
  expect(isPublishable(approved, revision!)).toBe(true);
  expect(await publishing('ada').publish(approved, revision!, newId())).toMatchObject({ ok: true });
  expect(await listPublic()).toEqual([{ id: pots, label: 'POTS', count: 1 }]);

  // What was taken out of the draft keeps its place until it is no longer published.
  await change({ kind: 'unassign_product', categoryId: pots, productId: kettles[0]! });
  const { data } = dataOf(await drafts('ada').getWorkspace(small.business));
  expect(data.categories).toMatchObject([{ draftProductIds: [], publishedProductIds: [kettles[0]], assignedTotal: 1 }]);
});

test('the receipt for another draft doesn’t tell that this one was handed in', async () => {
  const requestId = newId();
  await change(assign(pots, kettles[0]!));
  const { draft } = await readStanding();
  const { session } = (await world.ada.auth.getSession()).data;
  const [expected_subject_id, expected_session_id] = getAccountSessionKey(session)!.split(':');
  const { data: receipt } = await world.ada.rpc('submit_business_profile_taxonomy_v1', {
    target_organization_id: small.business,
    target_expected_draft_version: draft.sourceDraftVersion,
    target_expected_draft_digest: draft.sourceDraftDigest,
    target_request_id: requestId,
    expected_subject_id,
    expected_session_id,
  });
  const mend = world.trouble.refuse('rpc/submit_business_profile_taxonomy_v1', 200, receipt);
  const seen = await readStanding();
  expect(await publishing('ada').submit(seen, requestId)).toMatchObject({ ok: true });
  await change(create(2, cups, 'cups'));
  const answer = await publishing('ada').submit(await readStanding(), requestId);
  expect(answer).toMatchObject({ error: { code: 'INVALID_RESPONSE' } });
  mend();
});

test('a business gets one suggestion for its first categories', async () => {
  const service = createCategoryAiSetupService(sampleBackend(world.ada));
  const { data: setup } = dataOf(await service.getSetup(small.business));
  const about = { brandName: 'Small Kettles', industry: 'Kitchens', businessDescription: 'We whistle.' };
  const said = { ...about, countryCode: 'TR' };
  const request = (productsOrServices: string) =>
    service.requestSetup(setup, { ...said, productsOrServices }, 'en', newId());
  expect(await request('\0')).toMatchObject({ error: { code: 'INVALID_INPUT' } });
  const { data: asked } = dataOf(await request('cups'));
  expect(await request('cups')).toMatchObject({ error: { code: 'CATEGORY_AI_JOB_IN_PROGRESS' } });
  const cancelled = await service.abandonSetup(small.business, asked.job!, newId());
  expect(dataOf(cancelled).data).toMatchObject({ job: { state: 'abandoned' }, result: null });
  expect(dataOf(await request('kettles, pots, Kettles')).data.job?.state).toBe('queued');
  const created_at = new Date(Date.now() - 60_000).toISOString();
  world.db(business_category_suggestions).update({ organization_id: small.business }, { created_at });
  const { data } = dataOf(await service.getSetup(small.business));
  expect(data.result?.suggestion.categories).toMatchObject([{ label: 'Kettles', slug: 'kettles' }, { label: 'Pots' }]);
  expect(await request('cups')).toMatchObject({ error: { code: 'FREE_SETUP_ALREADY_USED' } });
});

test.each([
  [404, { code: 'PGRST202' }],
  [400, { code: 'P0001', message: 'CATEGORY_AI_BUDGET_EXHAUSTED' }],
])('a business hears that nothing is suggested where the backend can’t do that: %i', async (status, reason) => {
  const mend = world.trouble.refuse('rpc/get_business_category_ai_setup_v1', status, reason);
  const service = createCategoryAiSetupService(sampleBackend(world.ada));
  expect(await service.getSetup(small.business)).toMatchObject({ error: { code: 'PRODUCER_NOT_CONFIGURED' } });
  mend();
});

test('nobody decides about what its business has changed since, and only operators look', async () => {
  await publishing('ada').submit(await readStanding(), newId());
  const dora = createCategoryReviewService(sampleBackend(world.dora));
  const [waiting] = dataOf(await dora.listQueue()).data.items;
  const { data: seen } = dataOf(await dora.getContext(waiting!));
  await change(create(2, cups, 'cups'));
  expect(await dora.review(seen, 'approved', 'Clear.', newId())).toMatchObject({ error: { code: 'CONTEXT_STALE' } });
  expect(dataOf(await dora.listQueue()).data.items).toEqual([]);
  const cem = createCategoryReviewService(sampleBackend(world.cem));
  for (const answer of [
    await cem.listQueue(),
    await cem.getContext(waiting!),
    await cem.review(seen, 'approved', 'Yes.', newId()),
  ]) {
    expect(answer).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
  }
});
