import { expect, test, vi } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { productMediaReviewService } from './productMediaReviewService.ts';
import { readWaitingProducts } from './readWaitingProducts.ts';
import type { ProductRevision } from './reviewRecords.ts';

test('what has waited longest can be opened, though the list of the desk begins with others', async () => {
  const toPage = (revisionId: string, nextCursor: string | null) => {
    const items = [{ revisionId } as ProductRevision];
    return { ok: true, data: { data: { items, nextCursor }, until: 0 } } as const;
  };
  vi.spyOn(productMediaReviewService, 'listProductRevisions')
    .mockResolvedValueOnce(toPage('newest', 'next'))
    .mockResolvedValueOnce(toPage('oldest', null));
  const { count, first } = dataOf(await readWaitingProducts()).data;
  expect(count).toBe(2);
  expect(first.at(-1)).toMatchObject({ id: 'oldest', record: { revisionId: 'oldest' } });
});
