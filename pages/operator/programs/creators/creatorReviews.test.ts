import { expect, test } from 'vitest';
import { readReviews } from '#creator/programme/programRecords.ts';
import { isCutOff, listCreatorReviews } from './creatorReviews.ts';

const all = readReviews(Array.from({ length: 450 }, (_, at) => ({ id: `${at}`, status: 'approved' }))) ?? [];

test.each([
  ['all creators are listed, however many there are', 5_000, 450],
  ['whoever gets only a part of them knows it', 200, 200],
])('%s', async (_, given, listed) => {
  const listReviewQueue = async ({ limit = 50 } = {}) =>
    ({ ok: true, data: all.slice(0, Math.min(limit, given)) }) as const;
  const answer = await listCreatorReviews('approved', { listReviewQueue });
  expect(answer).toMatchObject({ data: { length: listed } });
  expect(answer.ok && isCutOff(answer.data)).toBe(listed < all.length);
});
