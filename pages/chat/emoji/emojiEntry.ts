export type EmojiCategory =
  'smileys' | 'gestures' | 'nature' | 'food' | 'travel' | 'activities' | 'objects' | 'symbols' | 'flags';

export interface EmojiEntry {
  readonly emoji: string;
  readonly label: string;
  readonly labelTr?: string | undefined;
  readonly keywords?: string | undefined;
  readonly category: EmojiCategory;
  /** The emoji in each skin tone, from 0 for none to 5 for the darkest. */
  readonly variants?: readonly string[] | undefined;
}
