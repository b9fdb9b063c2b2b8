import type { UiLanguageCode } from '#contract/languages.ts';
import { resolveMessage } from '../catalogues/resolveMessage.ts';
import { findNamespace, getFallbackNamespaceResource, getNamespaceResource } from '../locales/localeResources.ts';

/**
 * What an area says of a refusal with this code: the text `refusal.CODE` of its catalogue, whichever that is. Nothing
 * where no area has one. A topic that has more to say of a code than others keeps such texts under a name of its own.
 */
export function explainCode(code: string, locale: UiLanguageCode, topic = 'refusal'): string | undefined {
  const key = `${topic}.${code}`;
  const namespace = findNamespace(key);
  if (!namespace) return topic === 'refusal' ? undefined : explainCode(code, locale);
  return (
    resolveMessage(getNamespaceResource(locale, namespace), key, locale) ??
    resolveMessage(getFallbackNamespaceResource(namespace), key, 'en')
  );
}
