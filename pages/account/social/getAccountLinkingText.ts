import { normalizeUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/**
 * What came of connecting an account elsewhere, by the code of a refusal where there is one. A code that has no text of
 * its own reads like any other failure.
 */
export function getAccountLinkingText(language: unknown, outcome: string): string {
  const key = `linking.${outcome}`;
  return createTranslator(
    'account',
    normalizeUiLanguage(language),
  )(isMessageKey('account', key) ? key : 'linking.failure');
}
