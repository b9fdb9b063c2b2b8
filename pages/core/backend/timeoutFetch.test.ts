import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { chooseRequestTimeout } from './client/requestTimeout.ts';
import { createTimeoutFetch } from './timeoutFetch.ts';
import { createWebOriginGuard } from './webOriginGuard.ts';

const origin = 'https://backend.example';
/** Answers never; it ends as the page's own client does when its signal fires. */
const hang = vi.fn<typeof fetch>(
  (_, init) => new Promise((_, fail) => init?.signal?.addEventListener('abort', () => fail(init.signal?.reason))),
);

beforeEach(() => void vi.spyOn(AbortSignal, 'timeout'));
afterEach(() => void vi.restoreAllMocks());

test('gives up after the time-out or with its caller', async () => {
  await expect(createTimeoutFetch(1, hang)(origin)).rejects.toMatchObject({ name: 'TimeoutError' });
  const caller = new AbortController();
  const request = createTimeoutFetch(1000, hang)(new Request(origin, { signal: caller.signal }));
  caller.abort(new Error('left'));
  await expect(request).rejects.toThrow('left');
});

test.each([0, 1.5, 120_001])('refuses a time-out of %d ms', timeout => {
  expect(() => createTimeoutFetch(timeout)).toThrow(RangeError);
});

test.each([
  ['POST', '/functions/v1/ai-translate?a=b', 20_000],
  ['POST', '/functions/v1/ai-translate/x', undefined],
  ['POST', '/storage/v1/object/direct-media/a.mp4', 120_000],
  ['GET', '/storage/v1/object/direct-media/a.mp4', undefined],
  ['POST', '/storage/v1/object/podcast-audio/a.mp3', null],
  ['PUT', '/storage/v1/object/upload/sign/message-attachments/a.mp4', null],
  ['POST', '/rest/v1/rpc/write_my_profile_cover_video', 120_000],
])('%s %s may take %s ms', (method, path, expected) => {
  expect(chooseRequestTimeout(origin, origin + path, { method })).toBe(expected);
  expect(chooseRequestTimeout(origin, `https://elsewhere.example${path}`, { method })).toBeUndefined();
});

test('a request without a limit has no timer', async () => {
  const send = createTimeoutFetch(5, async () => new Response(), { requestTimeoutMs: () => null });
  await send(origin);
  expect(AbortSignal.timeout).not.toHaveBeenCalled();
});

test('the browser build talks to its backend only', async () => {
  const send = vi.fn<typeof fetch>(async () => new Response());
  const guarded = createWebOriginGuard(origin, send);
  await guarded(`${origin}/a`, { method: 'POST', credentials: 'include' });
  expect(send).toHaveBeenCalledWith(`${origin}/a`, { method: 'POST', credentials: 'omit', redirect: 'error' });
  for (const address of ['https://elsewhere.example', 'https://a:b@backend.example', 'nowhere']) {
    await expect(guarded(address)).rejects.toThrow('WEB_SUPABASE_ORIGIN_REJECTED');
  }
});
