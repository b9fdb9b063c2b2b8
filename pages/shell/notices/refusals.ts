import type { Namespace } from '#i18n/catalogues/namespaces.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** What an area says of its own codes, or of general ones where it knows more. Nothing of all others. */
export type Refusals = (code: string, locale: UiLanguageCode) => string | undefined;

/** `refusalsFrom('community', t => ({ ROLE_IN_USE: t('roles.inUse') }))` */
export const refusalsFrom =
  <N extends Namespace>(catalogue: N, write: (t: Translator<N>) => Readonly<Record<string, string>>): Refusals =>
  (code, locale) => {
    const texts = write(createTranslator(catalogue, locale));
    return Object.hasOwn(texts, code) ? texts[code] : undefined;
  };
