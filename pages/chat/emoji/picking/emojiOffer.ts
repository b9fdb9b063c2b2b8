import { emojiTable } from 'virtual:emoji-table';
import { emojiAssetKey } from '../emojiAssetKey.ts';
import type { EmojiCategory, EmojiEntry } from '../emojiEntry.ts';
import type { RecentEmoji } from '../emojiRecents.ts';

export type OfferedEmoji = Pick<EmojiEntry, 'emoji' | 'label' | 'labelTr'>;

export type PickerCategory = 'frequent' | EmojiCategory;

const QUICK_REACTIONS = '👍 ❤️ 😂 🔥 👀 😀 😊 🎉 🙌 👏 🙏 ✨ 💪 🚀 🤩 😎'.split(' ');

/** Every emoji in each of its skin tones. */
const entries = new Map(
  emojiTable.flatMap(entry =>
    (entry.variants ?? [entry.emoji]).map(emoji => [emojiAssetKey(emoji), { ...entry, emoji }] as const),
  ),
);
const findEntry = (emoji: string): EmojiEntry | undefined => entries.get(emojiAssetKey(emoji));

const searchTexts = new Map(
  emojiTable.map(({ emoji, label, labelTr = '', keywords = '' }) => [
    emoji,
    normalizeEmojiSearch([label, labelTr, keywords].join(' ')),
  ]),
);

/** What emojis are found by in one more language. */
export type EmojiWords = ReadonlyMap<string, string>;

export const readEmojiWords = (words: Readonly<Record<string, string>>): EmojiWords =>
  new Map(Object.entries(words).map(([emoji, text]) => [emoji, normalizeEmojiSearch(text)]));

/** All four letters i are one, and accents don't count. */
function normalizeEmojiSearch(text: string): string {
  return text
    .toLocaleLowerCase('tr')
    .normalize('NFD')
    .replace(/\p{Diacritic}/gu, '')
    .replaceAll('ı', 'i');
}

const inTone = (entry: EmojiEntry, tone: number): EmojiEntry => {
  const emoji = entry.variants?.[tone];
  return emoji ? { ...entry, emoji } : entry;
};

function withoutRepeats(emojis: readonly OfferedEmoji[]): OfferedEmoji[] {
  const seen = new Set<string>();
  return emojis.filter(({ emoji }) => !seen.has(emoji) && seen.add(emoji));
}

const listUsual = (tone: number) => QUICK_REACTIONS.flatMap(emoji => inTone(findEntry(emoji)!, tone));

/** What somebody most likely reacts with. */
export const offerQuickly = (recents: readonly RecentEmoji[], tone: number): OfferedEmoji[] => {
  const used = recents.map(recent => {
    const entry = findEntry(recent.emoji);
    return entry ? inTone(entry, tone) : recent;
  });
  return withoutRepeats([...used, ...listUsual(tone)]).slice(0, 6);
};

interface Wish {
  readonly category: PickerCategory;
  readonly search: string;
  readonly tone: number;
  readonly recents: readonly RecentEmoji[];
  readonly words?: EmojiWords | undefined;
}

/** The emojis that a search finds, else those of a category. */
export function offerEmojis({ category, search, tone, recents, words }: Wish): OfferedEmoji[] {
  const wanted = normalizeEmojiSearch(search.trim()).split(/\s+/).filter(Boolean);
  if (!wanted.length && category === 'frequent') {
    return withoutRepeats([...recents.map(recent => findEntry(recent.emoji) ?? recent), ...listUsual(tone)]);
  }
  return emojiTable
    .filter(entry =>
      wanted.length ? wanted.every(word => isFoundBy(word, entry, words)) : entry.category === category,
    )
    .map(entry => inTone(entry, tone));
}

const isFoundBy = (word: string, { emoji, variants = [emoji] }: EmojiEntry, words?: EmojiWords): boolean =>
  searchTexts.get(emoji)!.includes(word) ||
  words?.get(emoji)?.includes(word) ||
  variants.some(form => form.includes(word));
