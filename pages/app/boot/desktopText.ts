/*
 * Gives the 'desktop.' keys of the errors catalogue a translator that takes them without their
 * prefix: the types strip it, and the returned function puts it back.
 */
import '#i18n/locales/laterEnglish.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import type { MessageParams } from '#i18n/catalogues/catalogue.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/**
 * 'desktop.clearCache' yields 'clearCache'; a key without the prefix becomes never and drops out
 * of the union.
 */
type KeyIn<Key extends string> = Key extends `desktop.${infer Name}` ? Name : never;
export type DesktopTextKey = KeyIn<MessageKey<'errors'>>;

/** `t` for safe mode and for what stands in place of the application. */
export function desktopText(locale: UiLanguageCode) {
  const t: (key: MessageKey<'errors'>, values?: MessageParams) => string = createTranslator('errors', locale);
  return (key: DesktopTextKey, values?: MessageParams) => t(`desktop.${key}`, values);
}
