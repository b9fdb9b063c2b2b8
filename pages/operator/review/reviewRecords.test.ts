import { expect, test } from 'vitest';
import { readReply } from '#core/backend/readReply.ts';
import { context } from './reviewRecords.ts';

const digest = 'a'.repeat(64);
const id = (number: number) => `00000000-0000-4000-8000-00000000000${number}`;
const picture = (mediaId: string) => ({
  mediaId,
  eligible: true,
  sha256: digest,
  mimeType: 'image/png',
  sizeBytes: 9,
  width: 8_000,
  height: 5_000,
});
const review = {
  kind: 'product_media_review_context',
  contract: 'product_media_review_v2',
  identity: { productId: id(1), revisionId: id(2), snapshotHash: digest },
  contextDigest: digest,
  revisionState: 'submitted',
  allowedDecisions: ['approved', 'requires_changes', 'rejected'],
  media: [picture(id(3)), picture(id(4))],
};
const unseen = { ...picture(id(4)), eligible: false, sha256: null, width: null };

test.each<[string, isUsable: boolean, changes: object]>([
  ['all pictures can be seen', true, {}],
  [
    'one can’t, and nobody may approve it',
    true,
    { media: [unseen], allowedDecisions: ['requires_changes', 'rejected'] },
  ],
  ['one can’t, and it may be approved all the same', false, { media: [unseen] }],
  ['it is decided already', false, { revisionState: 'rejected' }],
  ['a picture that can be seen has no size', false, { media: [{ ...picture(id(3)), width: null }] }],
  ['a picture is too large to be drawn', false, { media: [{ ...picture(id(3)), height: 5_001 }] }],
  ['a picture stands there twice', false, { media: [picture(id(3)), picture(id(3))] }],
])('a review in which %s is usable: %s', (_, isUsable, changes) => {
  expect(readReply(context, { ...review, ...changes }) !== undefined).toBe(isUsable);
});
