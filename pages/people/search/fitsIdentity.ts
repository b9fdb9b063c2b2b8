import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';

/** Whether a search for these words finds the person, as the backend decides it. */
export function fitsIdentity(
  text: string,
  person: { readonly username: string; readonly displayName: string },
): boolean {
  const words = toPlainLetters(text.trim().replace(/^@/, ''));
  return person.username.startsWith(words) || toPlainLetters(person.displayName).includes(words);
}
