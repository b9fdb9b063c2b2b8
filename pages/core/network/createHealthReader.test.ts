import { expect, test, vi } from 'vitest';
import { createHealthReader } from './createHealthReader.ts';

test('who asks a moment later shares a good answer, and asks again after a bad one or none', async () => {
  const replies = [() => Response.error(), () => new Response('', { status: 503 }), () => new Response('fine')];
  const send = vi.fn(async () => replies.shift()!());
  vi.stubGlobal('fetch', send);
  const read = createHealthReader();
  const ask = async () => (await read('http://127.0.0.1/health', 1_000)).status;
  expect([await ask(), await ask()]).toEqual([0, 503]);
  const both = await Promise.all([read('http://127.0.0.1/health', 1_000), read('http://127.0.0.1/health', 1_000)]);
  expect(await Promise.all(both.map(reply => reply.text()))).toEqual(['fine', 'fine']);
  expect(send).toHaveBeenCalledTimes(3);
});
