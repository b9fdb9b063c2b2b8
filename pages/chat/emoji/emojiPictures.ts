import { emojiKeys } from 'virtual:emoji-keys';
import { emojiAssetKey } from './emojiAssetKey.ts';

export interface EmojiSegment {
  readonly text: string;
  /** Where it begins. */
  readonly start: number;
  readonly isEmoji: boolean;
}

const pictures = new Set(emojiKeys.split(' '));
/** It asks for the character as a letter, not as a picture. */
const textSelector = '\ufe0e';

/** A flag, a keycap, or pictographs that are joined into one. */
const standardEmoji = (() => {
  const pictograph = String.raw`\p{Extended_Pictographic}[\ufe0e\ufe0f]?\p{Emoji_Modifier}?`;
  const region = String.raw`(?:[\u{e0020}-\u{e007e}]+\u{e007f})?`;
  const keycap = String.raw`[#*\d]\ufe0f?\u20e3`;
  return String.raw`\p{RI}{2}|${keycap}|${pictograph}${region}(?:\u200d${pictograph})*`;
})();
const ofChannel = String.raw`:zvemoji_[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}:`;
const emojis = new RegExp(`${standardEmoji}|${ofChannel}`, 'gu');
const emojisAndNames = new RegExp(`${standardEmoji}|${ofChannel}|:[a-z0-9_]{2,32}:`, 'gu');

/** The address of an emoji's picture, if there is one. */
export function emojiAsset(emoji: string): string | undefined {
  const key = emojiAssetKey(emoji);
  return pictures.has(key) && !emoji.includes(textSelector) ? `emoji/fluent-3d/${key}.png` : undefined;
}

/** Emojis of communities and of channels are written between colons. */
export const isEmojiName = (text: string): boolean => text.startsWith(':') && text.length > 2 && text.endsWith(':');

const few = 6;

/** A few emojis without a word say it all, and may be large. */
export function isFewEmojis(text: string): boolean {
  const segments = matchEmojiSegments(text, { names: true }).filter(({ text }) => text.trim());
  return segments.length > 0 && segments.length <= few && segments.every(({ isEmoji }) => isEmoji);
}

/** Cuts a text into the emojis that have a picture, with `names` also those of communities, and what stands between. */
export function matchEmojiSegments(text: string, { names = false } = {}): EmojiSegment[] {
  const segments: EmojiSegment[] = [];
  let end = 0;
  for (const { 0: found, index } of text.matchAll(names ? emojisAndNames : emojis)) {
    if (!isEmojiName(found) && !emojiAsset(found)) continue;
    if (index > end) segments.push({ text: text.slice(end, index), start: end, isEmoji: false });
    segments.push({ text: found, start: index, isEmoji: true });
    end = index + found.length;
  }
  if (end < text.length || !end) segments.push({ text: text.slice(end), start: end, isEmoji: false });
  return segments;
}
