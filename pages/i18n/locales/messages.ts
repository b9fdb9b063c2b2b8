import type { MessageArguments, MessageParams } from '../catalogues/catalogue.ts';
import type { English, Namespace } from '../catalogues/english.ts';
import { getFallbackNamespaceResource } from './localeResources.ts';

export type MessageKey<N extends Namespace> = keyof English[N] & string;

/**
 * Answers a text of one namespace. A misspelt key is inferred as the union of all keys; the arguments are then left
 * unchecked, so that the compiler names the key.
 */
export type Translator<N extends Namespace> = <Key extends MessageKey<N>>(
  key: Key,
  ...params: [MessageKey<N>] extends [Key] ? [params?: MessageParams] : MessageArguments<English[N][Key]>
) => string;

/** For keys made of what a server answered: tells whether there is a text for them. */
export const isMessageKey = <N extends Namespace>(namespace: N, key: string): key is MessageKey<N> =>
  Object.hasOwn(getFallbackNamespaceResource(namespace) ?? {}, key);
