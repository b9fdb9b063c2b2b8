import { expect, test } from 'vitest';
import { readLastStream } from './lastStream.ts';

const stream = {
  sessionId: 'a',
  title: 'Kettles',
  endedAt: '2026-12-01T21:00:00Z',
  durationSeconds: 3600,
  peakConcurrentViewers: 41,
  uniqueViewerCount: 90,
  chatMessageCount: 12,
};

test.each([
  ['nothing for whoever has never been live', null, null],
  ['all of it', { ...stream, more: true }, stream],
  ['what nobody has counted', { ...stream, uniqueViewerCount: null }, { ...stream, uniqueViewerCount: null }],
  ['no name where nobody has given one', { ...stream, title: 'Screen share' }, { ...stream, title: '' }],
  ['no answer without it', undefined, undefined],
  ['no part of an hour', { ...stream, durationSeconds: 0.5 }, undefined],
  ['no viewers fewer than none', { ...stream, peakConcurrentViewers: -1 }, undefined],
  ['no end at no time', { ...stream, endedAt: 'soon' }, undefined],
])('reads %s', (_, latest, read) => {
  expect(readLastStream(latest)).toEqual(read);
});
