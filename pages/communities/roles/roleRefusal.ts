import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** Why a change of roles was refused, in the reader's words; nothing when the code doesn't say. */
export function describeRoleRefusal(locale: UiLanguageCode, code: string): string | undefined {
  const key = `roleRefusal.${code}`;
  return isMessageKey('community', key) ? createTranslator('community', locale)(key) : undefined;
}
