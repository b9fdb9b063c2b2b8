import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { getAccountSessionKey } from '#core/backend/sessionBinding.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { business_profiles } from '#local/backend/modules/business/businesses.ts';
import { business_products } from '#local/backend/modules/business/products.ts';
import { organization_members } from '#local/backend/modules/business/teams.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { addKettle } from '#local/backend/world/addKettle.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPresentationReviewService } from '#operator/presentation/presentationReviewService.ts';
import { emptyPresentation, type PresentationContent } from './presentationContent.ts';
import { createPresentationService } from './presentationService.ts';
import { createShowcaseService } from './showcaseService.ts';

const world = openSmallWorld({ each: true });
const owner = (person: 'ada' | 'ben' | 'cem') => createPresentationService(sampleBackend(world[person]));
const newId = () => crypto.randomUUID();
const read = async () => dataOf(await owner('ada').getEditor(small.business)).data;
const seenByAll = async () =>
  dataOf(await createShowcaseService(sampleBackend(world.cem)).read('small-kettles'))?.data.slides.map(
    ({ headline }) => headline,
  );

function spotlight(headline: string): PresentationContent {
  const slide = { id: newId(), productId: addKettle(world.db), headline, description: '', chips: [] };
  return { ...emptyPresentation, slides: [slide] };
}

test('a new business gets its page with the first showcase that an operator has approved', async () => {
  const { ada } = smallPeople;
  world.db(business_profiles).update({ organization_id: small.business }, { public_status: 'draft' });
  const saved = dataOf(await owner('ben').saveDraft(await read(), spotlight('It sings.'), newId())).data;
  const handedIn = dataOf(await owner('ben').submit(saved, newId())).data;
  expect(handedIn.can).toMatchObject({ saveDraft: true, submit: false, publish: false, unpublish: false });

  const dora = createPresentationReviewService(sampleBackend(world.dora));
  const [waiting] = dataOf(await dora.listQueue()).data.items;
  const context = dataOf(await dora.getContext(waiting!)).data;
  const request = newId();
  const mend = world.trouble.loseReply('rpc/review_root_business_profile_presentation_v1');
  expect(await dora.review(context, 'approved', 'Fine.', request)).toMatchObject({ error: { code: 'NETWORK' } });
  mend();
  expect(await dora.review(context, 'approved', 'Fine.', request)).toEqual({ ok: true, data: undefined });
  expect(
    world.db(notifications).where({ recipient_id: ada.id, notification_type: 'business_profile_review' }),
  ).toHaveLength(1);

  expect(await seenByAll()).toBeUndefined();
  const approved = await read();
  const published = dataOf(await owner('ada').publish(approved, approved.revisions[0]!, newId())).data;
  expect(await seenByAll()).toEqual(['It sings.']);
  dataOf(await owner('ada').unpublish(published, newId()));
  expect(await seenByAll()).toEqual([]);
});

test('nobody overwrites what they haven’t seen, and the same request counts once', async () => {
  const before = await read();
  const content = spotlight('It hums.');
  const request = newId();
  const mend = world.trouble.loseReply('rpc/save_business_profile_presentation_draft_v1');
  expect(await owner('ada').saveDraft(before, content, request)).toMatchObject({ error: { code: 'NETWORK' } });
  mend();
  expect(dataOf(await owner('ada').saveDraft(before, content, request)).data.draft).toMatchObject({
    version: 1,
    content,
  });
  expect(await owner('ben').saveDraft(before, content, newId())).toMatchObject({ error: { code: 'VERSION_CONFLICT' } });
  const empty = { id: newId(), title: 'Desk', description: '', items: [] };
  const answer = await owner('ada').saveDraft(await read(), { ...content, scenes: [empty] }, newId());
  expect(answer).toMatchObject({ error: { code: 'INVALID_INPUT' } });
});

test('nobody approves what waits with a product that was taken back, or for a business of their own', async () => {
  const handedIn = dataOf(await owner('ada').saveDraft(await read(), spotlight('It sings.'), newId())).data;
  dataOf(await owner('ada').submit(handedIn, newId()));
  const dora = createPresentationReviewService(sampleBackend(world.dora));
  const [waiting] = dataOf(await dora.listQueue()).data.items;
  const context = dataOf(await dora.getContext(waiting!)).data;
  world.db(business_products).update({ organization_id: small.business }, { publication_state: 'unlisted' });
  const decide = () => dora.review(context, 'approved', 'Fine.', newId());
  expect(await decide()).toMatchObject({ error: { code: 'CONTEXT_STALE' } });
  const { items, total } = dataOf(await dora.listQueue()).data;
  expect([total, dataOf(await dora.getContext(items[0]!)).data.canReview]).toEqual([1, false]);

  const membership = { organization_id: small.business, user_id: smallPeople.dora.id, role: 'analyst' } as const;
  world.db(organization_members).insert(membership);
  expect(await decide()).toMatchObject({ error: { code: 'OWN_DECISION' } });
});

test.each([
  ['create_post', 'create_business_profile_post_v1', { target_post_type: 'news', target_body: 'Open late.' }],
  ['publish_post', 'publish_business_profile_post_v1', {}],
] as const)('%s asks what was agreed, and takes no receipt of another request', async (operation, procedure, args) => {
  const own = await read();
  const { data } = await world.ada.auth.getSession();
  const [subjectId, sessionId] = getAccountSessionKey(data.session)!.split(':');
  const [requestId, postId, productId] = [newId(), newId(), newId()];
  const editor = { ...own, subjectId, sessionId, expiresAt: '2999-01-01T00:00:00Z' };
  const reply = { operation, requestId, postId, editor };
  const rpc = vi.fn((_procedure: string, _args: object) => ({ setHeader: async () => ({ data: reply, error: null }) }));
  const service = createPresentationService(sampleBackend({ auth: world.ada.auth, rpc } as never));
  const perform = (request: string) =>
    operation === 'create_post'
      ? service.createPost(own, { postType: 'news', body: 'Open late.', productIds: [productId] }, request)
      : service.publishPost(own, postId, request);
  expect(await perform(requestId)).toMatchObject({ ok: true });
  expect(rpc.mock.lastCall).toMatchObject([
    procedure,
    { target_organization_id: small.business, target_request_id: requestId, ...args },
  ]);
  expect(await perform(newId())).toMatchObject({ error: { code: 'INVALID_RESPONSE' } });
});

test('only the team writes, and only operators decide', async () => {
  expect(await owner('cem').getEditor(small.business)).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
  const cem = createPresentationReviewService(sampleBackend(world.cem));
  expect(await cem.listQueue()).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
});
