import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';

/** Whether each word of a search stands somewhere in the text. */
export function fitsWords(text: string, query: string): boolean {
  const plain = toPlainLetters(text);
  return toPlainLetters(query)
    .split(/\s+/)
    .every(word => plain.includes(word));
}
