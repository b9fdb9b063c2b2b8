/*
 * Checks which caption messages become lines and which lines stay on show. The table changes one
 * valid message a little at a time and parses it against an active status; the second test feeds
 * lines in order and looks at the ids that are left.
 */
import { expect, test } from 'vitest';
import { appendLiveCaptionSegment, type LiveCaptionSegment, parseLiveCaptionSegment } from './liveCaptionSegment.ts';
import type { LiveCaptionStatus } from './liveCaptionStatus.ts';

/**
 * Shared by the status and the payload, so that the four fields which must agree do so unless a
 * row changes them.
 */
const run = { captionId: 'run', sessionId: 'stream', generation: 2, sourceLanguage: 'tr' } as const;
const status: LiveCaptionStatus = {
  ...run,
  status: 'active',
  configured: true,
  roomName: 'stage',
  workerIdentity: 'writer',
  policyVersion: '',
  broadcasterIdentity: 'ben',
  canManage: false,
  dubAvailable: false,
  dubTargets: [],
};
const payload = { ...run, final: true, segmentId: 's1', text: 'Merhaba', translations: { de: 'Hallo', tr: 'Merhaba' } };
/**
 * `changes` alters the payload, while `more` replaces what surrounds it, such as the room or the
 * sender.
 */
const said = (changes = {}, more = {}) => ({
  roomName: 'stage',
  senderIdentity: 'writer',
  payload: { ...payload, ...changes },
  ...more,
});

test.each([
  ['in the reader’s language', said(), 'de', { text: 'Hallo', original: 'Merhaba', translated: true }],
  ['in the speaker’s language', said(), 'tr', { text: 'Merhaba', translated: false }],
  ['as it was said', said(), null, { text: 'Merhaba', translated: false }],
  ['as missing', said({ unavailableTargets: ['fr'] }), 'fr', { text: '', original: 'Merhaba', unavailable: true }],
  ['not at all while its translation is still to come', said(), 'fr', null],
  ['not at all before it is finished', said({ final: false }), null, null],
  ['not at all from captions that have ended', said({ generation: 1 }), null, null],
  ['not at all from another room', said({}, { roomName: 'hall' }), null, null],
  ['not at all from anybody else', said({}, { senderIdentity: 'cem' }), null, null],
  ['not at all without words', said({ text: '' }), null, null],
] as const)('a line is shown %s', (_how, caption, language, shown) => {
  const segment = parseLiveCaptionSegment(caption, status, language);
  if (shown) expect(segment).toMatchObject(shown);
  else expect(segment).toBeNull();
  // Every row is parsed once more against captions that are stopping, where even a valid line has
  // to give null.
  expect(parseLiveCaptionSegment(caption, { ...status, status: 'stopping' }, language)).toBeNull();
});

test('the last two lines are shown, each once and none for long', () => {
  // Takes pairs of id and arrival time in milliseconds and appends them one after the other, each
  // to the result of the last.
  const add = (...lines: readonly (readonly [string, number])[]) => {
    let shown: readonly LiveCaptionSegment[] = [];
    for (const [id, receivedAt] of lines) {
      const line = { id, receivedAt, text: id, original: id, translated: false, unavailable: false };
      shown = appendLiveCaptionSegment(shown, line);
    }
    return shown.map(({ id }) => id);
  };
  expect(add(['a', 0], ['b', 1], ['c', 2])).toEqual(['b', 'c']);
  // The second 'a' removes the first and goes to the end, so the order is 'b', 'a' and not 'a',
  // 'b'.
  expect(add(['a', 0], ['b', 1], ['a', 2])).toEqual(['b', 'a']);
  // The limit itself is already too old: 30,000 − 0 is not less than 30,000, so 'a' goes when 'b'
  // arrives.
  expect(add(['a', 0], ['b', 30_000])).toEqual(['b']);
});
