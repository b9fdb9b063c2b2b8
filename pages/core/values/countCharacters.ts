/** As databases count: what lies beyond the first 65,536 characters, as most emojis, is one and not two. */
export const countCharacters = (text: string): number => Array.from(text).length;
