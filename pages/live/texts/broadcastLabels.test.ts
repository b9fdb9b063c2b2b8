/*
 * Checks how streams, viewer counts and languages are put into words, including blank names, an
 * unknown count and codes that aren't languages.
 */
import { expect, test } from 'vitest';
import { formatLiveViewerCount, liveTitle, nameLiveLanguage } from './broadcastLabels.ts';
import { liveNowText } from './liveNowText.ts';

/**
 * The display name is a lone space, which trims to nothing, so the username has to step in.
 */
const ben = { broadcasterDisplayName: ' ', broadcasterUsername: 'ben' };

test('a stream without a title is called after its broadcaster, in the reader’s language once that is there', async () => {
  // Makes a new translator at each call. The English expectation must come before the load, since
  // afterwards German is there.
  const name = () => liveTitle({ ...ben, title: ' ' }, liveNowText.createTranslator('de'));
  expect(name()).toBe('ben is live');
  await liveNowText.load('de');
  expect(name()).toBe('ben ist live');
  expect(liveTitle({ ...ben, title: 'Kettles' }, liveNowText.createTranslator('de'))).toBe('Kettles');
});

test('viewers are counted for the eye and for the ear', () => {
  expect(formatLiveViewerCount(1, 'en')).toEqual({ visible: '1', accessible: '1 viewer' });
  expect(formatLiveViewerCount(1_234, 'en')).toMatchObject({ visible: '1.2K' });
  expect(formatLiveViewerCount(null, 'en')).toBeNull();
});

test.each([
  ['tr', 'Turkish'],
  ['qq', undefined],
  ['not a code', undefined],
  [null, undefined],
])('the language %j is called %j', (code, name) => expect(nameLiveLanguage(code, 'en')).toBe(name));
