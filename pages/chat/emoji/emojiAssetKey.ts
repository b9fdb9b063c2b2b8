/** The name of an emoji's picture. It is the same with and without the selector that asks for a picture. */
export const emojiAssetKey = (emoji: string): string =>
  Array.from(emoji.replaceAll('\ufe0f', ''), character => character.codePointAt(0)!.toString(16)).join('-');
