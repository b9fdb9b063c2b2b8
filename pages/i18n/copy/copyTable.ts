import { normalizeUiLanguage, SUPPORTED_UI_LANGUAGES, type UiLanguageCode } from '../languages/uiLanguages.ts';

type Ten<T> = readonly [T, T, T, T, T, T, T, T, T, T];

type CopyRecord<Key extends string> = { readonly locale: UiLanguageCode } & Readonly<Record<Key, string>>;

/**
 * The few texts of one module in all ten languages: for each key ten texts, in the order of `locales`. Answers the
 * record of a language; an unknown language gets English.
 */
export function createCopyTable<Key extends string>(
  texts: Readonly<Record<Key, Ten<string>>>,
  locales: Ten<UiLanguageCode> = SUPPORTED_UI_LANGUAGES,
): (language: unknown) => CopyRecord<Key> {
  const records = new Map<UiLanguageCode, CopyRecord<Key>>();
  // Built when it's first read: most pages never read most tables, and never in most languages.
  function build(locale: UiLanguageCode): CopyRecord<Key> {
    const position = locales.indexOf(locale);
    const copy = Object.entries<Ten<string>>(texts).map(([key, inTen]) => [key, inTen[position]]);
    const record = { locale, ...Object.fromEntries(copy) } as CopyRecord<Key>;
    records.set(locale, record);
    return record;
  }
  return language => {
    const locale = normalizeUiLanguage(language);
    return records.get(locale) ?? build(locale);
  };
}

/** Fills `{name}`; a placeholder without a value stays as written. */
export const formatCopy = (
  text: string,
  values: Readonly<Record<string, string | number | null | undefined>>,
): string =>
  text.replace(/\{([A-Za-z]+)\}/g, (placeholder, name: string) =>
    String((Object.hasOwn(values, name) ? values[name] : undefined) ?? placeholder),
  );
