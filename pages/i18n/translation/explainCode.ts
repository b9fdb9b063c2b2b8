import { resolveMessage } from '../catalogues/resolveMessage.ts';
import type { UiLanguageCode } from '../languages/uiLanguages.ts';
import { findNamespace, getFallbackNamespaceResource, getNamespaceResource } from '../locales/localeResources.ts';

/**
 * What an area says of a refusal with this code: the text `refusal.CODE` of its catalogue, whichever that is. Nothing
 * where no area has one.
 */
export function explainCode(code: string, locale: UiLanguageCode): string | undefined {
  const key = `refusal.${code}`;
  const namespace = findNamespace(key);
  if (!namespace) return undefined;
  return (
    resolveMessage(getNamespaceResource(locale, namespace), key, locale) ??
    resolveMessage(getFallbackNamespaceResource(namespace), key, 'en')
  );
}
