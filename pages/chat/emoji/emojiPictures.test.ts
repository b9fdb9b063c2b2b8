/*
 * Checks how texts are cut into emojis and the words between them, which picture an emoji gets,
 * and when a message counts as a few emojis alone. The cases use the real list of picture names,
 * so they also need those pictures to exist.
 */
import { expect, test } from 'vitest';
import { emojiAsset, isFewEmojis, matchEmojiSegments } from './emojiPictures.ts';

/**
 * Shortens the segments for comparison: an emoji becomes an object, other text a plain string.
 * Where a segment starts is left out and so not checked here.
 */
const pieces = (text: string, names = false) =>
  matchEmojiSegments(text, { names }).map(({ text, isEmoji }) => (isEmoji ? { emoji: text } : text));

test.each([
  ['plain', ['plain']],
  ['', ['']],
  ['a 👩‍🚀 and 👍🏽!', ['a ', { emoji: '👩‍🚀' }, ' and ', { emoji: '👍🏽' }, '!']],
  ['1️⃣🇹🇷🇩🇪', [{ emoji: '1️⃣' }, { emoji: '🇹🇷' }, { emoji: '🇩🇪' }]],
  ['as a letter: ❤︎, 42', ['as a letter: ❤︎, 42']],
])('finds the emojis of "%s"', (text, found) => {
  expect(pieces(text)).toEqual(found);
});

test('finds names between colons where a community has emojis', () => {
  // The colon in "12:30, :" opens no name, because a comma and a blank follow the digits.
  expect(pieces('at 12:30, :team_wave: 🎉')).toEqual(['at 12:30, :team_wave: ', { emoji: '🎉' }]);
  expect(pieces('at 12:30, :team_wave: 🎉', true)).toEqual([
    'at 12:30, ',
    { emoji: ':team_wave:' },
    ' ',
    { emoji: '🎉' },
  ]);
});

test('a heart has one picture however it is written', () => {
  expect(emojiAsset('❤️')).toBe('emoji/fluent-3d/2764.png');
  expect(emojiAsset('❤')).toBe('emoji/fluent-3d/2764.png');
  expect(emojiAsset('❤︎')).toBeUndefined();
});

test('a few emojis alone are told from words and from a wall of them', () => {
  // Blanks and line breaks between emojis do not count, but "!" does. Seven emojis are one more
  // than the limit of six.
  const texts = ['🎉', '🎉 :team_wave:\n👍🏽', '🎉!', ' ', '42', '🎉'.repeat(7)];
  expect(texts.map(isFewEmojis)).toEqual([true, true, false, false, false, false]);
});
