import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';

/** Each is read once: a search through a long conversation looks at all of it again with every page that comes. */
const plainBodies = new WeakMap<object, string>();

/** The messages that hold what somebody looks for, however its letters are typed. */
export function listSaying<Message extends { readonly body: string }>(
  messages: readonly Message[],
  search: string,
): Message[] {
  const words = toPlainLetters(search.trim());
  return messages.filter(message => {
    const body = plainBodies.get(message) ?? toPlainLetters(message.body);
    plainBodies.set(message, body);
    return body.includes(words);
  });
}
