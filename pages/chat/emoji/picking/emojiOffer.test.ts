import { expect, test } from 'vitest';
import { offerEmojis, offerQuickly } from './emojiOffer.ts';

const find = (search: string, tone = 0) =>
  offerEmojis({ category: 'smileys', search, tone, recents: [] }).map(({ emoji }) => emoji);

test.each([
  ['Istanbul', 'ISTANBUL'],
  ['gülen yüz', 'GULEN YUZ'],
  ['kızgın', 'KIZGIN'],
  ['kızgın', 'kizgin'],
  ['diş', 'DİŞ'],
])('finds the same with "%s" and "%s"', (one, other) => {
  expect(find(one)).toEqual(find(other));
  if (one !== 'Istanbul') expect(find(one).length).toBeGreaterThan(0);
});

test('finds emojis by all of the words, in the chosen skin tone', () => {
  expect(find('thumbs up', 3)).toEqual(['👍🏽']);
  expect(find('👍')).toEqual(['👍']);
  expect(find('thumbs pizza')).toEqual([]);
});

test('offers first what was used last, and each only once', () => {
  const recents = ['🎉', '👍', '🧪x'].map((emoji, at) => ({ emoji, label: 'kept', usedAt: -at }));
  expect(offerQuickly(recents, 1).map(({ emoji }) => emoji)).toEqual(['🎉', '👍🏻', '🧪x', '❤️', '😂', '🔥']);
  const frequent = offerEmojis({ category: 'frequent', search: ' ', tone: 0, recents });
  expect(frequent.slice(0, 4).map(({ emoji, label }) => [emoji, label])).toEqual([
    ['🎉', 'party popper'],
    ['👍', 'thumbs up'],
    ['🧪x', 'kept'],
    ['❤️', 'red heart'],
  ]);
});
