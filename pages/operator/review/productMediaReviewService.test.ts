import { beforeEach, expect, test } from 'vitest';
import type { ProductCore } from '#business/products/productCore.ts';
import { createProductMediaService, isReady } from '#business/products/productMediaService.ts';
import { createProductOwnerService } from '#business/products/productOwnerService.ts';
import type { ProductOwnerWorkspace } from '#business/products/productOwnerWorkspace.ts';
import { addPicture, seedStructuredDetails } from '#business/products/seedStructuredDetails.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createProductMediaReviewService, type DecisionWish } from './productMediaReviewService.ts';

const world = openSmallWorld({ each: true });
const reviewer = (person: 'cem' | 'dora') =>
  createProductMediaReviewService(sampleBackend(world[person]), { url: world.address, anonKey: world.publicKey });
const dot = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
const kettle: ProductCore = {
  name: 'Kettle',
  slug: 'kettle',
  shortDescription: 'It sings.',
  description: '',
  productType: 'other',
  priceDisplayMode: 'fixed_price',
  priceAmountMinor: 4_900,
  maximumPriceAmountMinor: null,
  currency: 'EUR',
  availability: 'available',
  purchaseUrl: null,
  productUrl: null,
  supportUrl: null,
};
const approval: DecisionWish = {
  decision: 'approved',
  reasonCode: 'Fine',
  publicReason: null,
  internalNotes: null,
};
const newId = () => crypto.randomUUID();
const identityOf = ({ productId, latestRevision }: ProductOwnerWorkspace) => ({ productId, ...latestRevision! });
let product: ProductOwnerWorkspace;

/** Ada hands in a kettle with a picture. */
beforeEach(async () => {
  const owner = createProductOwnerService(sampleBackend(world.ada));
  const pictures = createProductMediaService(sampleBackend(world.ada));
  const created = dataOf(await owner.createDraft(small.business, kettle, newId()));
  const { mediaId } = dataOf(await pictures.bring(created, new File([dot], 'kettle.png', { type: 'image/png' }))());
  const isChecked = async () =>
    dataOf(await pictures.listUploads(created, 1))!
      .data.pages.flatMap(({ items }) => items)
      .every(isReady);
  await expect.poll(isChecked).toBe(true);
  const structured = addPicture(seedStructuredDetails(kettle), mediaId);
  const saved = dataOf(await owner.saveDraft(created, { kind: 'structured', structured }, newId()));
  product = dataOf(await owner.submitRevision(saved, newId()));
});

test('an operator finds what was handed in, sees its picture as it was brought, and approves it once', async () => {
  const dora = reviewer('dora');
  expect(dataOf(await dora.getEntry()).data.open).toEqual(['businessProducts']);
  expect(dataOf(await dora.getProductCounts()).data).toMatchObject({ submitted: '1', approved: '0' });
  expect(dataOf(await dora.listProductRevisions('submitted', null)).data).toMatchObject({
    items: [{ label: 'Kettle' }],
  });
  const { written, published } = dataOf(await dora.open(identityOf(product))).data;
  expect(written.content).toMatchObject({ identity: { name: 'Kettle', businessDisplayName: 'Small Kettles' } });
  expect(published).toBeUndefined();

  const context = dataOf(await dora.loadContext(identityOf(product))).data;
  expect(context.allowedDecisions).toEqual(['approved', 'requires_changes', 'rejected']);
  const picture = dataOf(await dora.loadPicture(context, context.media[0]!.mediaId));
  expect(Buffer.from(await picture.arrayBuffer())).toEqual(dot);

  const mend = world.trouble.loseReply('rpc/review_root_business_product_media_revision_v2');
  const request = newId();
  expect(await dora.decide(context, approval, request)).toMatchObject({ error: { code: 'NETWORK' } });
  mend();
  expect(await dora.decide(context, approval, request, true)).toEqual({ ok: true, data: 'approved' });
  expect(await dora.decide(context, approval, newId())).toMatchObject({ error: { code: 'REVISION_STATE_CONFLICT' } });
  const told = world.db(notifications).where({ notification_type: 'business_product_review' });
  const { ada, ben } = smallPeople;
  expect(told.map(one => one.recipient_id).toSorted()).toEqual([ada.id, ben.id].toSorted());
});

test.each<[string, Partial<DecisionWish>]>([
  ['REVIEW_REASON_REQUIRED', { reasonCode: ' ' }],
  ['VALIDATION_ERROR', { publicReason: 'a'.repeat(1_001) }],
  ['INTERNAL_NOTES_REQUIRED', { decision: 'rejected', publicReason: 'No.' }],
  ['REVISION_STATE_CONFLICT', { decision: 'suspended', internalNotes: 'Odd.' }],
])('%s for %o', async (code, changes) => {
  const dora = reviewer('dora');
  const { data: context } = dataOf(await dora.loadContext(identityOf(product)));
  expect(await dora.decide(context, { ...approval, ...changes }, newId())).toMatchObject({ error: { code } });
});

test('a connection lost before the pictures are allowed again leaves no doubt about the decision', async () => {
  const dora = reviewer('dora');
  const { data: context } = dataOf(await dora.loadContext(identityOf(product)));
  dataOf(await dora.loadPicture(context, context.media[0]!.mediaId));
  world.trouble.drop('rpc/authorize_root_business_product_media_review_v2');
  expect(await dora.decide(context, approval, newId())).toMatchObject({ error: { code: 'SERVER_ERROR' } });
});

test('nobody else finds out what a business is about to publish', async () => {
  const { data: context } = dataOf(await reviewer('dora').loadContext(identityOf(product)));
  const cem = reviewer('cem');
  const identity = identityOf(product);
  for (const answer of [
    await cem.getEntry(),
    await cem.listProductRevisions('submitted', null),
    await cem.open(identity),
    await cem.loadContext(identity),
    await cem.listRevisionIndex(product.productId, null),
    await cem.loadPicture(context, context.media[0]!.mediaId),
  ]) {
    expect(answer).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
  }
});
