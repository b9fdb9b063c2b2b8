import type { SupabaseClient } from '@supabase/supabase-js';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { createPanelAccess } from './panelAccess.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Answers "failed" with an error. */
function open(panel: 'adminPanel' | 'rootPanel') {
  const asked: number[] = [];
  const backend = { answer: true as boolean | 'failed' };
  const rpc = () => ({
    async abortSignal() {
      asked.push(Date.now());
      const { answer } = backend;
      return answer === 'failed' ? { data: null, error: {} } : { data: answer, error: null };
    },
  });
  const network = createStore<{ product: 'ONLINE' | 'OFFLINE' }>({ product: 'ONLINE' });
  const access = createPanelAccess(() => ({ rpc }) as unknown as SupabaseClient, network);
  const stop = access.follow({ adminPanel: false, rootPanel: false, [panel]: true });
  const start = Date.now();
  return {
    stop,
    backend,
    network,
    isOffered: () => access.getSnapshot()[panel],
    times: () => asked.map(time => time - start),
    focus: () => window.dispatchEvent(new Event('focus')),
  };
}

test('the administration is asked for again at most every 20 seconds', async () => {
  const { isOffered, times, focus, backend, stop } = open('adminPanel');
  await vi.advanceTimersByTimeAsync(19_999);
  expect(isOffered()).toBe(true);
  focus();
  backend.answer = 'failed';
  await vi.advanceTimersByTimeAsync(1);
  focus();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([isOffered(), times()]).toEqual([false, [0, 20_000]]);
  stop();
});

test('the operations entry is renewed, goes with the first failure, and comes back', async () => {
  const { isOffered, times, focus, backend, network, stop } = open('rootPanel');
  await vi.advanceTimersByTimeAsync(25_000);
  expect([isOffered(), times()]).toEqual([true, [0, 25_000]]);
  backend.answer = 'failed';
  await vi.advanceTimersByTimeAsync(25_000);
  expect(isOffered()).toBe(false);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(times().slice(2)).toEqual([50_000, 51_500, 54_500, 60_500]);
  backend.answer = true;
  focus();
  await vi.advanceTimersByTimeAsync(0);
  expect(isOffered()).toBe(true);

  backend.answer = 'failed';
  network.set({ product: 'OFFLINE' });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(isOffered()).toBe(false);
  backend.answer = true;
  network.set({ product: 'ONLINE' });
  await vi.advanceTimersByTimeAsync(0);
  expect(isOffered()).toBe(true);
  stop();
  expect(isOffered()).toBe(false);
  const asked = times().length;
  await vi.advanceTimersByTimeAsync(60_000);
  expect(times().length).toBe(asked);
});
