import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { productMediaService, uploadsPerPage } from '../productMediaService.ts';
import { useProductMediaInventory } from './useProductMediaInventory.ts';

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(productMediaService, 'findAddresses').mockResolvedValue({
    ok: true,
    data: { data: new Map(), until: Number.POSITIVE_INFINITY },
  });
});

const place = { organizationId: 'kettles', productId: 'kettle' };

test('a picture is seen to be checked also over a slow connection', async () => {
  const states = ['queued', 'ready_for_review'];
  vi.spyOn(productMediaService, 'listUploads').mockImplementation(async () => {
    const items = [{ uploadId: 'photo', mediaId: 'photo', state: states.shift() ?? 'ready_for_review' }];
    await new Promise(done => setTimeout(done, 3_000));
    const data = { pages: [{ items, nextCursor: null }], hasMore: false };
    return { ok: true, data: { data, until: serverClock.now() + 30_000 } } as never;
  });
  const { result } = renderHook(() => useProductMediaInventory(place, [], undefined));
  for (const seconds of [3, 1, 1, 1, 1, 1]) await act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
  expect(result.current.listed.map(({ state }) => state)).toEqual(['ready_for_review']);
});

test('however many pictures somebody brings at once, all go into the draft in their order', async () => {
  const chosen = Array.from({ length: uploadsPerPage + 2 }, (_, index) => `photo ${index}`);
  const newest = chosen.toReversed().map(mediaId => ({ mediaId, state: 'ready_for_review', safety: 'clean' }));
  vi.spyOn(productMediaService, 'listUploads').mockImplementation(async (_, pages) => {
    const items = newest.slice(0, pages * uploadsPerPage);
    return { ok: true, data: { data: { pages: [{ items }] }, until: serverClock.now() + 30_000 } } as never;
  });
  const add = vi.fn();
  const { result } = renderHook(() => useProductMediaInventory(place, [], add));
  act(() => {
    for (const mediaId of chosen) result.current.onBrought(mediaId, '');
  });
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  expect(add.mock.calls.flat()).toEqual(chosen);
});
