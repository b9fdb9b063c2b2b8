import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from './businessCalls.ts';
import { useFresh } from './useFresh.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(serverClock, 'now').mockImplementation(() => Date.now());
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
const fresh = (data: string) => ({ ok: true, data: { data, until: serverClock.now() + 30_000 } }) as const;

async function showPrice(isKept = false) {
  let price = 0;
  const read = async (): Promise<ServiceResult<Fresh<string>>> => fresh(`price ${++price}`);
  const load = vi.fn(read);
  const { result: shown } = renderHook(() => useFresh('rope', load, { isKept }));
  await pass(0);
  return { load, shown };
}

test('a price is read again before it is too old, and gone with its time when that fails', async () => {
  const { load, shown } = await showPrice();
  await pass(26);
  expect(shown.current).toMatchObject({ state: 'there', data: { data: 'price 2' } });
  load.mockResolvedValue(failure('UNAVAILABLE'));
  await pass(26);
  expect(shown.current).toMatchObject({ state: 'there', data: { data: 'price 2' } });
  await pass(4);
  expect(shown.current).toMatchObject({ state: 'failed', error: { code: 'UNAVAILABLE' } });
});

test('what is kept stays through an outage, and is renewed by itself when that is over', async () => {
  const { load, shown } = await showPrice(true);
  load.mockResolvedValue(failure('NETWORK'));
  await pass(300);
  expect(shown.current).toMatchObject({ state: 'there', data: { data: 'price 1' }, error: { code: 'NETWORK' } });
  load.mockImplementation(async () => fresh('price now'));
  await pass(15);
  expect(shown.current).toMatchObject({ state: 'there', data: { data: 'price now' } });
  expect(shown.current).not.toHaveProperty('error');
});

test('nothing is read while nobody looks, and at once when somebody does again', async () => {
  const { load, shown } = await showPrice();
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  await pass(300);
  expect(load).toHaveBeenCalledOnce();
  hidden.mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  await pass(0);
  expect(shown.current).toMatchObject({ state: 'there', data: { data: 'price 2' } });
});
