import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import type { RequestListener, ServerResponse } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startService } from '../services/testing/startService.ts';
import { createNotificationAvatarCache, type NotificationAvatar } from './notificationAvatarCache.ts';

let folder: string;
let service: Awaited<ReturnType<typeof startService>>;
let asked: string[];
let answer: RequestListener;

beforeEach(async () => {
  // A busy machine must not make a picture late.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'info').mockReturnValue();
  folder = mkdtempSync(join(tmpdir(), 'avatars-'));
  asked = [];
  service = await startService((request, response) => {
    asked.push(String(request.url));
    answer(request, response);
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  service.stop();
  rmSync(folder, { recursive: true });
});

const ada = (avatar = '/ada') => ({
  callerId: 'ada',
  callerDisplayName: 'Ada Lovelace',
  callerAvatarUrl: service.origin + avatar,
});

/** Blue, with red at both ends. */
const wide = sharp({ create: { width: 300, height: 200, channels: 3, background: 'red' } }).composite([
  { input: { create: { width: 200, height: 200, channels: 3, background: 'blue' } } },
]);

const send = (type: string, body: Buffer) => (_request: unknown, response: ServerResponse) =>
  response.writeHead(200, { 'content-type': type }).end(body);

/** The colour at the left edge, apart from what scaling mixes. */
async function edgeOf({ dataUrl }: NotificationAvatar) {
  const png = Buffer.from(dataUrl.replace('data:image/png;base64,', ''), 'base64');
  const { data, info } = await sharp(png).removeAlpha().raw().toBuffer({ resolveWithObject: true });
  expect(info).toMatchObject({ width: 256, height: 256 });
  const [red = 0, , blue = 0] = data.subarray(5 * 3);
  return blue > 200 && red < 50 ? 'blue' : `${red} red, ${blue} blue`;
}

test.each(['png', 'jpeg', 'webp', 'avif'] as const)('shows the middle of a %s, which is loaded once', async format => {
  answer = send(`image/${format}; charset=binary`, await wide.clone().toFormat(format).toBuffer());
  const prepare = createNotificationAvatarCache(folder);
  const first = await prepare(ada());
  expect(first.source).toBe('download');
  expect(await edgeOf(first)).toBe('blue');

  expect(await createNotificationAvatarCache(folder)(ada())).toEqual({ ...first, source: 'cache' });
  expect(asked).toHaveLength(1);
  expect((await prepare({ ...ada(), callerAvatarUpdatedAt: '2026-01-01' })).source).toBe('download');
});

test.each<[string, () => Promise<RequestListener>]>([
  ['another type', async () => send('image/gif', await wide.clone().gif().toBuffer())],
  ['another type under a wrong name', async () => send('image/png', Buffer.from('<svg width="9" height="9"/>'))],
  ['more than 5 MiB', async () => send('image/png', Buffer.concat([await wide.png().toBuffer()], 5 * 2 ** 20 + 1))],
  [
    'more than 8192 pixels in a row',
    async () =>
      send(
        'image/png',
        await sharp(await wide.png().toBuffer())
          .resize(8193, 1, { fit: 'fill' })
          .png()
          .toBuffer(),
      ),
  ],
])('shows initials instead of %s', async (_, create) => {
  answer = await create();
  expect((await createNotificationAvatarCache(folder)(ada())).source).toBe('initials');
  expect(asked).toHaveLength(1);
});

test('shows the initials of whoever has no picture, which is no trouble to note', async () => {
  const person = { callerId: 'ada', callerDisplayName: 'Ada Lovelace' };
  expect((await createNotificationAvatarCache(folder)(person)).source).toBe('initials');
  expect(console.warn).not.toHaveBeenCalled();
});

test('shows a picture of exactly 5 MiB', async () => {
  answer = send('image/png', Buffer.concat([await wide.png().toBuffer()], 5 * 2 ** 20));
  expect((await createNotificationAvatarCache(folder)(ada())).source).toBe('download');
});

test('follows redirects, but never asks where it may not', async () => {
  const picture = await wide.png().toBuffer();
  const places: Record<string, string> = {
    '/ada': '/moved',
    // Stands for a machine that only this one can reach.
    '/spy': `${service.origin.replace('//', '//somebody@')}/inside`,
  };
  answer = (request, response) => {
    const location = places[String(request.url)];
    if (location) response.writeHead(302, { location }).end();
    else send('image/png', picture)(request, response);
  };
  const prepare = createNotificationAvatarCache(folder);
  expect((await prepare(ada())).source).toBe('download');
  expect((await prepare(ada('/spy'))).source).toBe('initials');
  expect(asked).toEqual(['/ada', '/moved', '/spy']);
});

test('a call waits no longer than 1.2 s for its picture, which the next one finds', async () => {
  const waiting = Promise.withResolvers<ServerResponse>();
  answer = (_request, response) => waiting.resolve(response);
  const prepare = createNotificationAvatarCache(folder);
  const first = prepare(ada());
  const response = await waiting.promise;
  vi.advanceTimersByTime(1200);
  expect((await first).source).toBe('initials');

  const second = prepare(ada());
  send('image/png', await wide.png().toBuffer())(null, response);
  expect((await second).source).toBe('download');
  expect((await prepare(ada())).source).toBe('cache');
  expect(asked).toHaveLength(1);
});

test('shows a picture that could not be kept', async () => {
  answer = send('image/png', await wide.png().toBuffer());
  writeFileSync(join(folder, 'file'), '');
  expect((await createNotificationAvatarCache(join(folder, 'file'))(ada())).source).toBe('download');
});
