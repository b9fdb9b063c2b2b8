import type { UiLanguageCode } from '#contract/languages.ts';
import type { MessageParams } from '#i18n/catalogues/catalogue.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

type KeyIn<Key extends string> = Key extends `community.${infer Name}` ? Name : never;
export type CommunityMessagingKey = KeyIn<MessageKey<'messaging'>>;

/** The texts of the channel chat. Some take a `name`, a `title` or `commands`. */
export function communityMessagingCopy(
  locale: UiLanguageCode,
  key: CommunityMessagingKey,
  values: MessageParams = {},
): string {
  const t: (key: MessageKey<'messaging'>, values: MessageParams) => string = createTranslator('messaging', locale);
  return t(`community.${key}`, values);
}
