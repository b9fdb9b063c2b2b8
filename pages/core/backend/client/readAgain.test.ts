import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readAgain } from './readAgain.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['GET', '/rest/v1/channels', 2],
  ['POST', '/rest/v1/rpc/list_message_extras', 2],
  ['POST', '/storage/v1/object/sign/message-attachments', 2],
  ['POST', '/rest/v1/rpc/send_direct_message_v3', 1],
  ['PATCH', '/rest/v1/channels', 1],
  ['GET', '/functions/v1/user-data-export', 1],
  ['POST', '/auth/v1/token?grant_type=refresh_token', 1],
])('%s %s, whose first answer gets lost, is sent %i times', async (method, path, times) => {
  const send = vi
    .fn<typeof fetch>()
    .mockReturnValueOnce(new Promise(() => {}))
    .mockImplementation(async () => new Response('there'));
  const answer = vi.fn();
  void readAgain(send)(`https://backend.example${path}`, { method }).then(answer);
  await vi.advanceTimersByTimeAsync(14_000);
  expect(send).toHaveBeenCalledTimes(times);
  expect(answer).toHaveBeenCalledTimes(times - 1);
});

test('what is answered or refused in time is asked once, and a late first answer still counts', async () => {
  const late = Promise.withResolvers<Response>();
  const send = vi
    .fn<typeof fetch>()
    .mockResolvedValueOnce(new Response('at once'))
    .mockRejectedValueOnce(new TypeError('Failed to fetch'))
    .mockReturnValueOnce(late.promise)
    .mockReturnValue(new Promise(() => {}));
  const read = readAgain(send);
  expect(await (await read('https://backend.example/rest/v1/a')).text()).toBe('at once');
  await expect(read('https://backend.example/rest/v1/a')).rejects.toThrow('Failed to fetch');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(send).toHaveBeenCalledTimes(2);
  const slow = read('https://backend.example/rest/v1/a');
  await vi.advanceTimersByTimeAsync(9_000);
  late.resolve(new Response('late'));
  expect(await (await slow).text()).toBe('late');
  expect(send).toHaveBeenCalledTimes(4);
});

test.each([
  ['rpc/list_mention_feed', 2],
  ['rpc/send_direct_message_v3', 1],
])('%s, whose line breaks off, is sent %i times', async (path, times) => {
  const send = vi.fn<typeof fetch>().mockRejectedValueOnce(new TypeError('Failed to fetch'));
  send.mockResolvedValue(new Response('there'));
  await readAgain(send)(`https://backend.example/rest/v1/${path}`, { method: 'POST' }).catch(() => {});
  expect(send).toHaveBeenCalledTimes(times);
});

test('a backend that is slow with everything is spared most of the second questions', async () => {
  const send = vi.fn<typeof fetch>().mockReturnValue(new Promise(() => {}));
  const read = readAgain(send);
  for (let count = 0; count < 30; count += 1) void read('https://backend.example/rest/v1/a');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(send).toHaveBeenCalledTimes(35);
});
