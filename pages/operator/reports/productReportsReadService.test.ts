import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { business_product_discussion_entries } from '#local/backend/modules/business/discussions.ts';
import {
  business_product_report_intakes,
  business_product_reports,
} from '#local/backend/modules/business/productReports.ts';
import { operator_roles } from '#local/backend/modules/operator/operators.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { reportEntry } from '#local/backend/world/build/reportEntry.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import { createDiscussionModerationService } from '../moderation/discussionModerationService.ts';
import { createProductReportsReadService } from './productReportsReadService.ts';

const world = openSmallWorld();
const { ben, cem, dora } = smallPeople;
const [cable, lamp] = ['product cable', 'product fener'].map(steadyId) as [string, string];
const targetOf = (productId: string) => ({
  schemaVersion: 1 as const,
  kind: 'product' as const,
  productId,
  revisionId: steadyId('revision cable'),
  variantId: null,
  countryCode: 'DE',
});

test('whoever may only read reports finds all of them, or those about one product, and decides nothing', async () => {
  const { db } = world;
  addWorkshop(db);
  for (const [product_id, reason] of [
    [cable, 'Too short'],
    [lamp, 'Too bright'],
  ] as const) {
    const { id: report_id } = db(business_product_reports).insert({ product_id });
    const said = { reason, details: '', context_digest: 'a'.repeat(64), target: targetOf(product_id) };
    db(business_product_report_intakes).insert({
      ...said,
      report_id,
      reporter_id: ben.id,
      request_id: crypto.randomUUID(),
    });
  }
  const said = { product_id: lamp, original_reference: targetOf(lamp), author_id: ben.id } as const;
  const entry = db(business_product_discussion_entries).insert({ ...said, kind: 'comment', text: 'Ugly lamp' });
  reportEntry(db, entry, [{ reporter_id: cem.id, reason: 'Unkind' }]);
  db(operator_roles).update({ user_id: dora.id }, { role_key: 'auditor' });

  const reads = createProductReportsReadService(sampleBackend(world.dora));
  const all = { status: null, productId: null };
  const first = dataOf(await reads.listCases(all, null, 1)).data;
  const second = dataOf(await reads.listCases(all, first.nextCursor, 1)).data;
  const reasons = [first, second].flatMap(({ items }) => items.map(({ reason }) => reason));
  expect(reasons.toSorted()).toEqual(['Too bright', 'Too short']);
  expect(second.nextCursor).toBeNull();
  const [report] = dataOf(await reads.listCases({ ...all, productId: cable }, null)).data.items;
  expect(dataOf(await reads.getCase(report!, 1)).data).toMatchObject({
    case: { reason: 'Too short' },
    intakes: [{ target: { countryCode: 'DE' } }],
  });

  const [reported] = dataOf(await reads.listEntries(all, null)).data.items;
  expect(dataOf(await reads.openEntry(reported!, 1)).data).toMatchObject({
    evidence: { text: 'Ugly lamp', actingAs: 'user' },
    currentEntry: { state: 'published' },
    intakes: [{ reason: 'Unkind' }],
  });
  const moderation = createDiscussionModerationService(sampleBackend(world.dora));
  expect(await moderation.getQueue(all, null)).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
});
