/*
 * Runs the review lanes against the local sample backend, from rows put in its tables to what
 * people see after a decision. A test usually sets the scene through `db`, reads a row with
 * `list`, decides about it and checks the answer and what it changed. `decide` acts as Dora, who
 * has all lanes; other people come in where a role or their own part in a matter counts. Decisions
 * carry the row that was read, so the order of reading and deciding matters. Special replies are
 * forced through `world.trouble`.
 */
import { expect, test } from 'vitest';
import type { AdCampaignDraft } from '#business/campaigns/campaign.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { createSupportNotesService } from '#creator/support/supportNotesService.ts';
import { business_ad_campaigns } from '#local/backend/modules/business/adCampaigns.ts';
import { organization_members } from '#local/backend/modules/business/teams.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { safety_reports } from '#local/backend/modules/communities/reports.ts';
import { business_applications } from '#local/backend/modules/creator/applications.ts';
import { live_kivo_support, monthStart } from '#local/backend/modules/creator/league.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { operator_roles } from '#local/backend/modules/operator/operators.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createReviewLanes } from './reviewLanes.ts';

const world = openSmallWorld({ each: true });
/**
 * Makes a new service on each call. The test about shared answers therefore keeps the one it got.
 */
const lanesOf = (person: 'ben' | 'cem' | 'dora') => createReviewLanes(sampleBackend(world[person]));
const draft: AdCampaignDraft = {
  name: 'Kettles',
  objective: 'profile_visits',
  placements: ['feed'],
  budgetMode: 'total',
  budgetMinor: 10_000,
  audience: { country: null, language: null },
  startDate: '2026-05-11',
  endDate: '2026-05-12',
  creative: {
    headline: 'It sings',
    body: 'Tea for two.',
    cta: 'follow',
    destinationUrl: '',
    mediaAssetId: null,
    liveSessionId: null,
  },
};
/**
 * A wish is the lane, the row, the decision, the words for it and a key of the request, and for a
 * refused campaign also a policy reason.
 */
const decide = (...wish: Parameters<ReturnType<typeof lanesOf>['applyRootReviewQueueDecision']>) =>
  lanesOf('dora').applyRootReviewQueueDecision(...wish);

test('people see the lanes of their role, and others none', async () => {
  expect(await lanesOf('ben').admitRootReviewQueues()).toMatchObject({ ok: false, error: { status: 403 } });
  world.db(operator_roles).insert({ user_id: smallPeople.cem.id, role_key: 'program_manager' });
  // `program_manager` opens applications and nothing else, while Dora gets all six lanes.
  expect(dataOf(await lanesOf('cem').admitRootReviewQueues()).data.open).toEqual(['businessApplications']);
  expect(dataOf(await lanesOf('dora').admitRootReviewQueues()).data.open).toHaveLength(6);
});

test('one row in an unusual state closes no lane, and only a plain yes records what was decided', async () => {
  const { trouble } = world;
  // The statuses are one list for all lanes, so `in_review` passes for a community as well. The
  // campaign below is a string where a record belongs; `readable` turns that into null and keeps
  // the row.
  const agreed = {
    id: small.community,
    title: 'Small world',
    status: 'in_review',
    updatedAt: '2026-05-11 09:00:00+00',
  };
  const lanes = { communityQuarantine: [agreed], campaignReviews: [{ ...agreed, campaign: 'Kettles' }] };
  const expiresAt = new Date(Date.now() + 60_000).toISOString();
  const ends = [
    trouble.refuse('rpc/read_root_review_queues_v1', 200, { expiresAt, lanes }),
    trouble.refuse('rpc/apply_root_review_queue_v1', 200, false),
  ];
  expect(dataOf(await lanesOf('dora').list('campaignReviews')).data).toMatchObject([{ campaign: null }]);
  const [row] = dataOf(await lanesOf('dora').list('communityQuarantine')).data;
  const answer = await decide('communityQuarantine', row!, 'quarantine', 'Fraud', crypto.randomUUID());
  expect(answer).toMatchObject({ error: { code: 'NOT_RECORDED' } });
  for (const end of ends) end();
});

test('whoever asks for lanes within moments shares one answer, but none from before a decision', async () => {
  const lanes = lanesOf('dora');
  const count = () => world.countRequests('read_root_review_queues_v1');
  // Id, time and key are made up, and nobody looks at the answer. What counts is that sending a
  // decision ends the sharing.
  const decide = () =>
    lanes.applyRootReviewQueueDecision('communityQuarantine', { id: 'x', updatedAt: '' }, 'release', '', 'x');
  // Two calls at once and one shortly after make one request, though they ask for different lanes,
  // as one reply can carry them all.
  await Promise.all([lanes.list('appeals'), lanes.admitRootReviewQueues()]);
  await lanes.list('supportNotes');
  expect(count()).toBe(1);
  await decide();
  // The delay keeps `before` under way while the next decision is sent. The list asked for after
  // that must not join it, as it might show the state from before. So there is one request from
  // the start, one for `before` and one for the last list: three.
  const end = world.trouble.delay('rpc/read_root_review_queues_v1', 1_000);
  const before = lanes.list('communityQuarantine');
  await decide();
  await Promise.all([before, lanes.list('communityQuarantine')]);
  expect(count()).toBe(3);
  end();
});

test('a list with one row twice is none', async () => {
  const row = { id: small.community, title: 'Small world', status: 'public', updatedAt: '2026-05-11 09:00:00+00' };
  // Two rows with one id make a set of size 1 against a length of 2, so `lane` turns them down.
  // The read then fails instead of showing the row once.
  const reply = { expiresAt: new Date(Date.now() + 60_000).toISOString(), lanes: { communityQuarantine: [row, row] } };
  const mend = world.trouble.refuse('rpc/read_root_review_queues_v1', 200, reply);
  expect(await lanesOf('dora').list('communityQuarantine')).toMatchObject({ error: { code: 'INVALID_RESPONSE' } });
  mend();
});

test('nobody but its members finds a community in quarantine, until that ends', async () => {
  const { db } = world;
  db(communities).update({ id: small.community }, { discovery_listed: true });
  const found = async () =>
    (await world.cem.rpc('list_public_discovery_communities', { search_text: null, category_filter: null })).data;
  const report = { reporter_id: smallPeople.ben.id, target_type: 'user', target_id: 'x', reason: 'spam' };
  db(safety_reports).insert({ ...report, community_id: small.community, description: 'They sell everything' });
  const read = async () => dataOf(await lanesOf('dora').list('communityQuarantine')).data[0]!;

  const row = await read();
  expect(row).toMatchObject({ title: 'Small world', status: 'public', detail: 'They sell everything' });
  dataOf(await decide('communityQuarantine', row, 'quarantine', 'Fraud', crypto.randomUUID()));
  expect(await found()).toEqual([]);
  // `row` is from before the quarantine and the key is new, so this is a late decision and no
  // repeat. The backend turns it down, and the release below reads the row again to get its
  // present state.
  const late = await decide('communityQuarantine', row, 'quarantine', 'Fraud', crypto.randomUUID());
  expect(late).toMatchObject({ error: { code: 'STATE_CHANGED' } });
  dataOf(await decide('communityQuarantine', await read(), 'release', 'They stopped', crypto.randomUUID()));
  expect(await found()).toMatchObject([{ name: 'Small world' }]);
});

test('a reported note is hidden or finds its peace, and its author is heard by somebody else', async () => {
  const wallOf = (person: 'ada' | 'ben' | 'cem') => createSupportNotesService(sampleBackend(world[person]));
  const read = async () => dataOf(await lanesOf('dora').list('supportNotes')).data;
  const seenBy = async (person: 'ada' | 'ben') => dataOf(await wallOf(person).listNotes('newest', 9)).notes;
  await wallOf('ben').upsertNote('Buy my kettles');
  const report = async () => dataOf(await wallOf('cem').reportNote((await seenBy('ben'))[0]!.id));
  await report();
  const [row] = await read();
  expect(row).toMatchObject({ title: 'Ben', detail: 'Buy my kettles' });
  dataOf(await decide('supportNotes', row!, 'dismissed', 'Only kettles', crypto.randomUUID()));
  expect(await read()).toEqual([]);
  await report();
  dataOf(await decide('supportNotes', row!, 'hide', 'Still selling', crypto.randomUUID()));
  expect([await read(), await seenBy('ada')]).toEqual([[], []]);
  // Hidden means gone for Ada and from the lane, but Ben goes on seeing his own note.
  expect(await seenBy('ben')).toHaveLength(1);

  const [hidden] = (await world.ben.rpc('list_my_shadow_moderation_cases_v1')).data;
  const objection = { target_observation_id: hidden.id, target_reason: 'They are free' };
  expect(await world.ben.rpc('appeal_shadow_moderation_v1', objection)).toMatchObject({ data: true });
  const [appeal] = dataOf(await lanesOf('dora').list('appeals')).data;
  expect(appeal).toMatchObject({ title: 'message_delete', detail: 'They are free', written: 'Buy my kettles' });
  // Dora hid the note, so she can't answer the appeal against that. The same wish with the same
  // key goes through once Cem, who has got a role for it, sends it.
  const wish = ['appeals', appeal!, 'accepted', 'So they are', crypto.randomUUID()] as const;
  expect(await decide(...wish)).toMatchObject({ error: { code: 'OWN_DECISION' } });
  world.db(operator_roles).insert({ user_id: smallPeople.cem.id, role_key: 'safety_reviewer' });
  dataOf(await lanesOf('cem').applyRootReviewQueueDecision(...wish));
  expect(await seenBy('ada')).toHaveLength(1);
});

test('nobody ends the quarantine of their own community, or gives their own Kivo back to themselves', async () => {
  const { db } = world;
  const { dora, ben } = smallPeople;
  // Dora is made the owner of a community in quarantine, so that her role and her own interest
  // meet. The check on `quarantined_at` shows that the refusal left the quarantine in place.
  db(communities).update({ id: small.community }, { owner_id: dora.id, quarantined_at: new Date().toISOString() });
  const row = dataOf(await lanesOf('dora').list('communityQuarantine')).data[0]!;
  const release = await decide('communityQuarantine', row, 'release', 'Fine', crypto.randomUUID());
  expect(release).toMatchObject({ error: { code: 'OWN_DECISION' } });
  expect(db(communities).get(small.community)!.quarantined_at).not.toBeNull();

  const gift = { creator_user_id: ben.id, supporter_user_id: dora.id, month_start: monthStart(), points: 1_500 };
  const { id: target } = db(live_kivo_support).insert(gift);
  // This goes straight to the backend, past the lanes, as the same rule holds for a refund to
  // whoever gave the points.
  const refund = { operation: 'refund', target, operation_reason: 'Mine', request_key: crypto.randomUUID() };
  const { error } = await world.dora.rpc('apply_root_kivo_finance', refund);
  expect(error).toMatchObject({ message: 'OWN_DECISION' });
});

test('a business is approved only with its papers read, once, and the applicant is told', async () => {
  const { db } = world;
  const user_id = smallPeople.cem.id;
  const { id } = db(business_applications).insert({ user_id, status: 'submitted', documents_reviewed: false });
  const read = async () => dataOf(await lanesOf('dora').list('businessApplications')).data[0]!;
  // The row has just been read, so it is the unread documents that bring `STATE_CHANGED` here. The
  // rule thus holds in the backend too, and not just by the missing button on the desk.
  const early = await decide('businessApplications', await read(), 'approved', 'Fine', crypto.randomUUID());
  expect(early).toMatchObject({ error: { code: 'STATE_CHANGED' } });

  db(business_applications).update({ id }, { documents_reviewed: true });
  const wish = ['businessApplications', await read(), 'approved', 'Fine', crypto.randomUUID()] as const;
  dataOf(await decide(...wish));
  // The same wish with the same key is a repeat and succeeds again, but leaves one notification
  // and not two.
  dataOf(await decide(...wish));
  expect(db(business_applications).get(id)!.status).toBe('approved');
  expect(db(notifications).where({ recipient_id: user_id })).toHaveLength(1);
});

test('a campaign is refused only with a reason that its business can read, and its planners are told', async () => {
  const { db } = world;
  const { id } = db(business_ad_campaigns).insert({ organization_id: small.business, status: 'submitted', draft });
  const read = async () => dataOf(await lanesOf('dora').list('campaignReviews')).data[0]!;
  expect(await read()).toMatchObject({ title: 'Kettles', campaign: { advertiser: 'Small Kettles', draft } });
  const wish = ['campaignReviews', await read(), 'rejected', 'Too loud', crypto.randomUUID()] as const;
  // No policy reason is given yet, so this fails. The wish and its key stay the same for all three
  // tries, as a refused one doesn't use up the key.
  expect(await decide(...wish)).toMatchObject({ ok: false });
  const membership = { organization_id: small.business, user_id: smallPeople.dora.id };
  // As a member of the business, even as an analyst, Dora would decide in her own matter. She is
  // taken out again before the last try.
  db(organization_members).insert({ ...membership, role: 'analyst' });
  expect(await decide(...wish, 'creative_policy')).toMatchObject({ error: { code: 'OWN_DECISION' } });
  db(organization_members).delete(membership);
  dataOf(await decide(...wish, 'creative_policy'));
  expect(db(business_ad_campaigns).get(id)).toMatchObject({ status: 'rejected', reason_code: 'creative_policy' });
  // Whoever writes about the products has no part in it.
  const told = db(notifications).where({ notification_type: 'business_campaign_review' });
  expect(told.map(({ recipient_id }) => recipient_id)).toEqual([smallPeople.ada.id]);
  expect(told[0]!.source_event_id).toMatch(/^campaign-review-rejected:/);
});
