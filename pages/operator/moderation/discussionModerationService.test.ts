import { beforeEach, expect, test } from 'vitest';
import { createProductDiscussionService } from '#business/discussion/businessProductDiscussionService.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { business_product_discussion_entries } from '#local/backend/modules/business/discussions.ts';
import { operator_audit } from '#local/backend/modules/operator/operators.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { reportEntry } from '#local/backend/world/build/reportEntry.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import { createDiscussionModerationService, type OpenEntry } from './discussionModerationService.ts';

const world = openSmallWorld({ each: true });
const { ben, cem } = smallPeople;
const lamp = {
  schemaVersion: 1 as const,
  kind: 'product' as const,
  productId: steadyId('product fener'),
  revisionId: steadyId('revision fener'),
  variantId: null,
  countryCode: null,
};
const all = { status: null, productId: null };
let moderation: ReturnType<typeof createDiscussionModerationService>;
const entries = () => world.db(business_product_discussion_entries);
let rude: string;

beforeEach(() => {
  moderation = createDiscussionModerationService(sampleBackend(world.dora));
  addWorkshop(world.db);
  const said = { product_id: lamp.productId, original_reference: lamp, author_id: ben.id };
  const comment = entries().insert({ ...said, kind: 'comment', text: 'Ugly lamp' });
  rude = comment.id;
  entries().insert({ ...said, kind: 'reply', text: 'Ugly you', parent_id: rude, parent_version: 1 });
  reportEntry(world.db, comment, [{ reporter_id: cem.id, reason: 'Unkind' }]);
});

async function openFirst(): Promise<OpenEntry> {
  const { items } = dataOf(await moderation.getQueue(all, null)).data;
  return dataOf(await moderation.getContext(items[0]!, 1)).data;
}
async function readAsAda() {
  const discussion = createProductDiscussionService(sampleBackend(world.ada));
  const { entries, counts } = dataOf(await discussion.read(lamp, 'comments', 'newest', 1)).data;
  return [entries.map(({ text }) => text), counts.comments];
}
const id = () => crypto.randomUUID();

test('what an operator hides is gone for everybody with all that was said to it, until it is restored', async () => {
  const seen = await openFirst();
  expect(seen).toMatchObject({
    evidence: { text: 'Ugly lamp' },
    intakes: [{ reason: 'Unkind' }],
    allowedEntryActions: ['hide'],
    case: { text: 'Ugly lamp', product: { name: 'Desk lamp “Fener”', address: { productSlug: 'fener' } } },
  });
  const requestId = id();
  for (const _ of [1, 2]) dataOf(await moderation.moderateEntry(seen, 'hide', 'Unkind indeed', requestId));
  expect(await moderation.moderateEntry(seen, 'hide', 'Other words', requestId)).toMatchObject({
    error: { code: 'IDEMPOTENCY_CONFLICT' },
  });
  expect(await readAsAda()).toEqual([[], 0]);
  const toldBen = async () => (await world.ben.rpc('list_my_shadow_moderation_cases_v1')).data;
  expect(await toldBen()).toMatchObject([{ place: 'Desk lamp “Fener”', text: 'Ugly lamp', appealStatus: 'none' }]);
  dataOf(await moderation.reviewCase(await openFirst(), 'resolved', 'Hidden', id()));

  const closed = await openFirst();
  expect(closed).toMatchObject({ allowedCaseStatuses: [], allowedEntryActions: ['restore'] });
  dataOf(await moderation.moderateEntry(closed, 'restore', 'Only about the lamp', id()));
  expect([await readAsAda(), await toldBen()]).toEqual([[['Ugly lamp'], 1], []]);
  expect(world.db(operator_audit).where({ actor_id: smallPeople.dora.id })).toHaveLength(3);
});

test.each<[code: string, happen: (seen: OpenEntry) => unknown, reason?: string]>([
  ['VALIDATION_ERROR', () => {}, ' \n'],
  ['VALIDATION_ERROR', () => {}, '🐟'.repeat(1_001)],
  ['OWN_DECISION', () => entries().update({ id: rude }, { author_id: smallPeople.dora.id })],
  ['CASE_VERSION_CONFLICT', seen => moderation.reviewCase(seen, 'triaged', 'Mine', id())],
  ['MODERATION_VERSION_CONFLICT', seen => moderation.moderateEntry(seen, 'hide', 'Quicker', id())],
  ['ENTRY_VERSION_CONFLICT', () => entries().update({ id: rude }, { text: 'Nice lamp', version: 2 })],
  ['CONTEXT_STALE', () => entries().update({ id: rude }, { text: 'Nice lamp' })],
])('%s', async (code, happen, reason = 'Unkind') => {
  const seen = await openFirst();
  await happen(seen);
  expect(await moderation.moderateEntry(seen, 'hide', reason, id())).toMatchObject({ error: { code } });
});

test('nobody is asked to hide again what is hidden', async () => {
  const args = { target_product_id: lamp.productId, target_cursor: null, target_limit: 25 };
  const [reported] = dataOf(await moderation.getQueue(all, null)).data.items;
  const procedure = 'get_root_business_product_discussion_moderation_context_v1';
  const claims = JSON.parse(atob((await world.dora.auth.getSession()).data.session!.access_token.split('.')[1]!));
  const asked = { expected_subject_id: claims.sub, expected_session_id: claims.session_id };
  const { data: reply } = await world.dora.rpc(procedure, { ...args, ...asked, target_report_id: reported!.reportId });
  const hidden = { moderationVersion: '1', hiddenByModeration: true, effectiveState: 'team_hidden' };
  const currentEntry = { ...reply.data.currentEntry, ...hidden };
  const mend = world.trouble.refuse(`rpc/${procedure}`, 200, { ...reply, data: { ...reply.data, currentEntry } });
  expect(await moderation.getContext(reported!, 1)).toMatchObject({ error: { code: 'INVALID_RESPONSE' } });
  mend();
});

test('one page follows the other, and only operators read or decide', async () => {
  const seen = await openFirst();
  const [reply] = entries().where({ parent_id: rude });
  reportEntry(world.db, reply!, [{ reporter_id: cem.id, reason: 'Unkind too' }]);
  const open = { ...all, status: 'open' } as const;
  const first = dataOf(await moderation.getQueue(open, null, 1)).data;
  const second = dataOf(await moderation.getQueue(open, first.nextCursor, 1)).data;
  expect([first, second].map(({ items }) => items.map(({ text }) => text))).toEqual([['Ugly you'], ['Ugly lamp']]);
  expect(second.nextCursor).toBeNull();

  const others = createDiscussionModerationService(sampleBackend(world.ada));
  for (const answer of [others.getQueue(all, null), others.moderateEntry(seen, 'hide', 'Mine', id())]) {
    expect(await answer).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
  }
});
