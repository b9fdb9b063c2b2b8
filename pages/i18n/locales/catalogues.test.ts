import { describe, expect, it } from 'vitest';
import { SUPPORTED_UI_LANGUAGES, type UiLanguageCode } from '#contract/languages.ts';
import { resolveMessage } from '../catalogues/resolveMessage.ts';
import { getUiLanguageTag } from '../languages/uiLanguages.ts';

type Entry = string | Record<string, string>;
type Catalogues = Record<string, Record<string, Entry>>;

const modules = import.meta.glob<Catalogues>('./*/**/*.ts', { eager: true });

/** Where each stands in the folder of its language. */
const names = Object.keys(modules).flatMap(path => /^\.\/en\/(.+)\.ts$/.exec(path)?.[1] ?? []);

/** Strike a language from this list when its last catalogue is written; from then on nothing of it may be missing. */
const unfinished: UiLanguageCode[] = [];

const catalogueOf = (locale: UiLanguageCode, name: string) => Object.values(modules[`./${locale}/${name}.ts`] ?? {})[0];

const forms = (entry: Entry) => (typeof entry === 'string' ? { text: entry } : entry);

const placeholders = (entry: Entry) => Object.values(forms(entry)).flatMap(text => text.match(/\{\{\w+\}\}/g) ?? []);

/** The plural categories that numbers people meet need; "many" for millions in French is not worth a form. */
function neededCategories(locale: UiLanguageCode): string[] {
  const rules = new Intl.PluralRules(getUiLanguageTag(locale));
  return [...new Set(Array.from({ length: 101 }, (_, count) => rules.select(count)))];
}

/** What languages write beside the letters from a to z. A text with any other has come from the catalogue of a neighbour. */
const ownLetters: Partial<Record<UiLanguageCode, string>> = {
  de: 'äöüß',
  es: 'áéíóúñü',
  fr: 'àâæçéèêëîïôœùûüÿ',
  it: 'àèéìíîòóùúº',
  nl: 'éèëïöüó',
  pl: 'ąćęłńóśźż',
  pt: 'áàâãçéêíóôõúº',
  tr: 'çğıöşüâî',
};

function findForeignLetters(locale: UiLanguageCode, text: string): string[] {
  const own = ownLetters[locale];
  const letters = text.replaceAll('Türkiye', '').toLocaleLowerCase(locale).match(/\p{L}/gu) ?? [];
  return own ? letters.filter(letter => !/[a-z]/.test(letter) && !own.includes(letter)) : [];
}

/** What the compiler lets pass: empty texts, placeholders that English lacks, missing plural forms, another language. */
function* faults(locale: UiLanguageCode) {
  const categories = neededCategories(locale);
  for (const name of names) {
    const model = catalogueOf('en', name);
    for (const [key, entry] of Object.entries(catalogueOf(locale, name) ?? {})) {
      const place = `${name} ${key}`;
      if (Object.values(forms(entry)).some(text => !text.trim())) yield `${place}: a text is empty`;
      const foreign = Object.values(forms(entry)).flatMap(text => findForeignLetters(locale, text));
      if (foreign.length) yield `${place}: another language, by its ${foreign.join('')}`;
      const known = placeholders(model?.[key] ?? '');
      for (const placeholder of placeholders(entry)) {
        if (!known.includes(placeholder)) yield `${place}: English has no ${placeholder}`;
      }
      if (typeof entry === 'string') continue;
      for (const category of categories) if (!entry[category]) yield `${place}: the form "${category}" is missing`;
    }
  }
}

describe('the catalogues', () => {
  it.each(SUPPORTED_UI_LANGUAGES)('in %s hold sound texts', locale => {
    expect([...faults(locale)]).toEqual([]);
  });

  it.each([
    ['ru', ['1 комментарий', '3 комментария', '5 комментариев']],
    ['pl', ['1 komentarz', '3 komentarze', '5 komentarzy']],
  ] as const)('count in %s as people do', (locale, counted) => {
    const feed = catalogueOf(locale, 'feed');
    expect([1, 3, 5].map(count => resolveMessage(feed, 'card.commentCount', locale, { count }))).toEqual(counted);
  });

  it('leave general refusals to general words, and explain each other one in a single place', () => {
    const general = ['NETWORK', 'AUTH_REQUIRED', 'PERMISSION_DENIED', 'NOT_FOUND', 'CONFLICT', 'RATE_LIMITED'];
    const always = names.filter(name => !name.includes('/'));
    const explained = always
      .flatMap(name => Object.keys(catalogueOf('en', name)!))
      .filter(key => /^refusal\./.test(key));
    const known = new Set(general.map(code => `refusal.${code}`));
    expect(explained.filter(key => known.has(key) || !known.add(key))).toEqual([]);
  });

  it('all exist in the finished languages', () => {
    expect(names).toEqual(expect.arrayContaining(['feed', 'builtIn/startup', 'late/settings']));
    const incomplete = SUPPORTED_UI_LANGUAGES.filter(locale => names.some(name => !catalogueOf(locale, name)));
    expect(incomplete).toEqual(unfinished);
  });
});
