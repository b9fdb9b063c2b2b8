/*
 * Remembers the emojis used last and the chosen skin tone in the page's local storage. Stored
 * values are checked on each read, so an entry of the wrong shape is dropped and an unusable tone
 * becomes 0. The methods do without "this", so they can be handed over as plain functions.
 */
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { cutText } from '#core/values/cutText.ts';
import { isRecord } from '#core/values/isRecord.ts';

export interface RecentEmoji {
  readonly emoji: string;
  readonly label: string;
  /** In milliseconds since 1970. */
  readonly usedAt: number;
}

const recentsKey = 'zuvan.emoji-recents.v1';
const skinToneKey = 'zuvan.emoji-skin-tone.v1';
const mostRecents = 24;

/** The emojis that were used last on this device, the newest first. */
export const emojiRecents = {
  list(): readonly RecentEmoji[] {
    const stored = localPageStorage.readJson(recentsKey);
    // Filtered before it is cut, so that broken entries take no place from good ones.
    return Array.isArray(stored) ? stored.filter(isRecent).slice(0, mostRecents) : [];
  },
  record(emoji: string, label: string): readonly RecentEmoji[] {
    const used = { emoji: cutText(emoji.trim(), 32), label: cutText(label.trim(), 80), usedAt: Date.now() };
    const earlier = emojiRecents.list();
    if (!used.emoji || !used.label) return earlier;
    // An emoji that is used again moves to the front instead of standing there twice. With 24
    // others stored, a new one makes 25 and the last falls out.
    const recents = [used, ...earlier.filter(recent => recent.emoji !== used.emoji)].slice(0, mostRecents);
    localPageStorage.writeJson(recentsKey, recents);
    return recents;
  },
};

/** The skin tone that was chosen last, from 0 for none to 5 for the darkest. */
export const emojiSkinTone = {
  read(): number {
    const stored = localPageStorage.read(skinToneKey) ?? '';
    // A missing entry, "6" or "12" all read as 0.
    return /^[0-5]$/.test(stored) ? Number(stored) : 0;
  },
  write: (tone: number): void => void localPageStorage.write(skinToneKey, String(tone)),
};

/**
 * The limits 32 and 80 are those that record cuts to. If only record allowed more, its longer
 * entries would be dropped at the next read.
 */
const isRecent = (entry: unknown): entry is RecentEmoji =>
  isRecord(entry) && isTextUpTo(32, entry.emoji) && isTextUpTo(80, entry.label) && Number.isFinite(entry.usedAt);

const isTextUpTo = (length: number, value: unknown): boolean =>
  typeof value === 'string' && value.length >= 1 && value.length <= length;
