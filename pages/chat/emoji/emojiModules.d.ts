declare module 'virtual:emoji-keys' {
  /** The names of all pictures, separated by blanks. */
  export const emojiKeys: string;
}
declare module 'virtual:emoji-table' {
  export const emojiTable: readonly import('./emojiEntry.ts').EmojiEntry[];
}
declare module 'virtual:emoji-words/*' {
  /** Words to find each emoji by, in one language. */
  export const emojiWords: Readonly<Record<string, string>>;
}
