import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { createTextGroup } from '#i18n/translation/createTextGroup.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** The English texts are those that the services of emojis and stickers answer with. */
const copy = createTextGroup('messaging', 'expressionRefusal');

/** Why an emoji or a sticker was refused, in the reader's language. What is rarer is told in general words. */
export function translateExpressionRefusal(message: string, language: UiLanguageCode): string {
  if (language === 'en') return message;
  const english = Object.entries(copy('en')) as [keyof ReturnType<typeof copy>, string][];
  const [key] = english.find(([, text]) => text === message) ?? [];
  return key ? copy(language)[key] : createTranslator('common', language)('socialError.temporary');
}
