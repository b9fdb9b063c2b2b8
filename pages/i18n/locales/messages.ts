import type { MessageArguments, MessageParams } from '../catalogues/catalogue.ts';
import { NAMESPACES, type Namespace } from '../catalogues/namespaces.ts';
import { auth } from './en/auth.ts';
import { common } from './en/common.ts';
import type { laterEnglish } from './laterEnglish.ts';

const firstEnglish = { common, auth };

/** The built-in texts, and the model of every other language. Most are empty until `laterEnglish.ts` arrives. */
export const english: Readonly<Record<Namespace, object>> = {
  ...(Object.fromEntries(NAMESPACES.map(namespace => [namespace, {}])) as Record<Namespace, object>),
  ...firstEnglish,
};

type Messages = typeof firstEnglish & typeof laterEnglish;

export type MessageKey<N extends Namespace> = keyof Messages[N] & string;

/**
 * Answers a text of one namespace. A misspelt key is inferred as the union of all keys; the arguments are then left
 * unchecked, so that the compiler names the key.
 */
export type Translator<N extends Namespace> = <Key extends MessageKey<N>>(
  key: Key,
  ...params: [MessageKey<N>] extends [Key] ? [params?: MessageParams] : MessageArguments<Messages[N][Key]>
) => string;

/** For keys made of what a server answered: tells whether there is a text for them. */
export const isMessageKey = <N extends Namespace>(namespace: N, key: string): key is MessageKey<N> =>
  Object.hasOwn(english[namespace], key);
