import type { UiLanguageCode } from '#contract/languages.ts';
import type { Option } from '#ui/choices/option.ts';

/** Makes a long list only once for each language: many fields offer the same one. */
export function listOnce(make: (locale: UiLanguageCode) => readonly Option[]) {
  const lists = new Map<UiLanguageCode, readonly Option[]>();
  return (locale: UiLanguageCode): readonly Option[] => {
    const list = lists.get(locale) ?? make(locale);
    lists.set(locale, list);
    return list;
  };
}
