import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { pictureService } from '../pictureService.ts';
import { useProductPictures } from './useProductPictures.ts';

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a picture is seen to be checked also over a slow connection', async () => {
  vi.useFakeTimers();
  const states = ['queued', 'ready_for_review'];
  vi.spyOn(pictureService, 'findAddresses').mockResolvedValue({
    ok: true,
    data: { data: new Map(), until: Number.POSITIVE_INFINITY },
  });
  vi.spyOn(pictureService, 'list').mockImplementation(async () => {
    const items = [{ uploadId: 'photo', mediaId: 'photo', state: states.shift() ?? 'ready_for_review' }];
    await new Promise(done => setTimeout(done, 3_000));
    const data = { pages: [{ items, nextCursor: null }], hasMore: false };
    return { ok: true, data: { data, until: serverClock.now() + 30_000 } } as never;
  });
  const place = { organizationId: 'kettles', productId: 'kettle' };
  const { result } = renderHook(() => useProductPictures(place, [], 1));
  for (const seconds of [3, 1, 1, 1, 1, 1]) await act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
  expect(result.current.listed.map(({ state }) => state)).toEqual(['ready_for_review']);
});
