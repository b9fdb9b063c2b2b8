import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { countStart, embeddedDigest } from './runtimeSmokeProbe.ts';
import { readSocialFixture } from './socialFixture.ts';
import { scrubDigits } from './walkRecorder.ts';

const folder = mkdtempSync(join(tmpdir(), 'probes-'));
afterAll(() => rmSync(folder, { recursive: true }));

test.each([
  ['7', 8],
  ['0', 1],
  ['-3', 1],
  ['many', 1],
])('after a start numbered "%s" comes %i', (last, next) => {
  const file = join(folder, 'starts.txt');
  writeFileSync(file, last);
  expect(countStart(file)).toBe(next);
  expect(readFileSync(file, 'utf8')).toBe(String(next));
});

test('a digest counts when the pages name it, or hold the expected one', () => {
  const [one, other] = ['a'.repeat(64), 'b'.repeat(64)];
  writeFileSync(join(folder, 'index.html'), `<meta content="${one}">`);
  expect([embeddedDigest(folder), embeddedDigest(folder, other), embeddedDigest(folder, ` ${one} `)]).toEqual([
    null,
    null,
    one,
  ]);
  writeFileSync(join(folder, 'page.js'), `x={sourceManifestDigest:"${other.toUpperCase()}"}`);
  expect(embeddedDigest(folder, one)).toBe(other);
});

const id = 'aaaaaaaa-0000-4000-8000-000000000001';
const fixture = {
  conversationId: id,
  communityId: id,
  channelId: id,
  dmIds: [id, id, id],
  channelIds: [id, id, id],
  dmLast: 'a',
  communityName: 'b',
  channelName: 'c',
  peerBody: 'd',
  replyBody: 'e',
};
test.each([
  [{}, true],
  [{ channelId: id.toUpperCase() }, false],
  [{ dmIds: [id, id] }, false],
  [{ peerBody: 'd'.repeat(161) }, false],
  [{ more: 'd'.repeat(4096) }, false],
])('a fixture with %j is taken: %s', (change, isTaken) => {
  const given = { ...fixture, ...change };
  expect(readSocialFixture(JSON.stringify(given))).toEqual(isTaken ? given : null);
});

test('what may be the number of a person is only counted', () => {
  const seen = { home: { audit: { digits: ['12345678901'], rawKey: ['nav.x'] } }, digits: 'none' };
  expect(scrubDigits([seen])).toEqual([
    { home: { audit: { digitCandidateCount: 1, rawKey: ['nav.x'] } }, digits: 'none' },
  ]);
});
