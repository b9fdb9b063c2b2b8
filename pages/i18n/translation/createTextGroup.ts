import type { UiLanguageCode } from '#contract/languages.ts';
import type { MessageArguments, MessageParams } from '../catalogues/catalogue.ts';
import type { English, Namespace } from '../catalogues/english.ts';
import { normalizeUiLanguage } from '../languages/uiLanguages.ts';
import { getFallbackNamespaceResource, getNamespaceResource } from '../locales/localeResources.ts';
import { createTranslator } from './createTranslator.ts';

/** A text, or for one with placeholders what fills them. */
type GroupText<Entry> = MessageArguments<Entry> extends [] ? string : (...values: MessageArguments<Entry>) => string;

type TextGroup<N extends Namespace, Group extends string> = { readonly locale: UiLanguageCode } & {
  readonly [Key in keyof English[N] as Key extends `${Group}.${infer Name}` ? Name : never]: GroupText<English[N][Key]>;
};

/**
 * The texts of a namespace whose keys begin with `group` and a dot, for those who read many of them: by language, then
 * by the rest of the key. They stay the same object until the language's texts arrive.
 */
export function createTextGroup<N extends Namespace, Group extends string>(namespace: N, group: Group) {
  const groups = new Map<UiLanguageCode, { readonly source: object | undefined; readonly texts: object }>();

  function build(locale: UiLanguageCode): object {
    const t = createTranslator(namespace, locale) as (key: string, values?: MessageParams) => string;
    const start = `${group}.`;
    const texts = Object.entries(getFallbackNamespaceResource(namespace) ?? {})
      .filter(([key]) => key.startsWith(start))
      .map(([key, entry]) => [
        key.slice(start.length),
        typeof entry === 'string' && !entry.includes('{{') ? t(key) : (values: MessageParams) => t(key, values),
      ]);
    return { locale, ...Object.fromEntries(texts) };
  }

  return (language: unknown): TextGroup<N, Group> => {
    const locale = normalizeUiLanguage(language);
    const source = getNamespaceResource(locale, namespace);
    const known = groups.get(locale);
    if (known && known.source === source) return known.texts as TextGroup<N, Group>;
    const texts = build(locale);
    groups.set(locale, { source, texts });
    return texts as TextGroup<N, Group>;
  };
}
