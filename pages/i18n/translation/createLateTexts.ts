import { useEffect, useMemo } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import type { Catalogue, MessageArguments } from '../catalogues/catalogue.ts';
import type { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { resolveMessage } from '../catalogues/resolveMessage.ts';
import { useLocaleResourceVersion } from './useLocaleResourceVersion.ts';
import { useLocale } from './useTranslation.ts';

export type LateTranslator<Texts> = <Key extends keyof Texts & string>(
  key: Key,
  ...values: MessageArguments<Texts[Key]>
) => string;

/** For a catalogue that loads with the screens that read it. Until a language has arrived, they show the English texts. */
export function createLateTexts<Texts extends Catalogue>(
  name: string,
  resources: ReturnType<typeof createLocaleResourceStore>,
) {
  const { ensureLocaleResources: load } = resources;

  const createTranslator =
    (locale: UiLanguageCode): LateTranslator<Texts> =>
    (key, ...[values]) => {
      const shown = resources.isLocaleResourcesLoaded(locale) ? locale : 'en';
      return resolveMessage(resources.getNamespaceResource(shown, name), key, shown, values) ?? key;
    };

  return {
    load,
    /** For code outside screens. */
    createTranslator,
    useTexts(): { readonly t: LateTranslator<Texts>; readonly locale: UiLanguageCode } {
      const locale = useLocale();
      const version = useLocaleResourceVersion(locale, resources);
      useEffect(() => void load(locale), [locale, load]);
      // biome-ignore lint/correctness/useExhaustiveDependencies: a new `t` tells effects that depend on it of new texts
      return useMemo(() => ({ t: createTranslator(locale), locale }), [locale, version, createTranslator]);
    },
  };
}
