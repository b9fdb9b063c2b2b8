import { wordsOf } from '#chat/text/wordsOf.ts';

/** Cut between characters, never inside an emoji. */
export function excerptOf(body: string, length = 140): string {
  const characters = [...wordsOf(body).replace(/\s+/g, ' ')];
  return characters.length > length ? `${characters.slice(0, length - 1).join('')}…` : characters.join('');
}
