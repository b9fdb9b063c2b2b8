/*
 * Checks how placeholders are filled and how an entry becomes text, with tables of input and
 * expected output. The cases cover absent values, inherited names, direction marks and plural
 * choice.
 */
import { expect, it } from 'vitest';
import type { UiLanguageCode } from '#contract/languages.ts';
import type { MessageParams } from './catalogue.ts';
import { formatPlaceholders, resolveMessage } from './resolveMessage.ts';

// Values go in by a single pass, so "{{b}}" brought by `a` stays as it is, and "$&" has no special
// meaning. In the last two rows a stray closing mark is dropped, while an opening one gets a
// closing mark of its own before the outer one.
it.each<[text: string, params: MessageParams | undefined, filled: string]>([
  ['{{count}} posts', undefined, '{{count}} posts'],
  ['{{count}} posts', {}, ' posts'],
  ['{{count}} posts', { count: null }, ' posts'],
  ['{{ name }}, {name} and {{a-b}}', { name: 'Ada', a: 1 }, '{{ name }}, {name} and {{a-b}}'],
  ['{{a}} {{b}}', { a: '{{b}}', b: '$&' }, '{{b}} $&'],
  ['{{toString}}', {}, ''],
  ['{{name}} (3)', { name: 'חיים' }, '\u2068חיים\u2069 (3)'],
  ['{{name}} (3)', { name: 'Ada\u2069\u202e' }, '\u2068Ada\u202e\u2069 (3)'],
  ['{{name}} (3)', { name: 'Ada\u2067' }, '\u2068Ada\u2067\u2069\u2069 (3)'],
])('fills %j from %j', (text, params, filled) => expect(formatPlaceholders(text, params)).toBe(filled));

/**
 * Mixes usable entries with ones that must give nothing.
 */
const catalogue = {
  plain: 'Hello {{name}}',
  blank: '  ',
  number: 7,
  list: ['x'],
  posts: { one: '{{count}} post', few: '{{count}} few', other: '{{count}} posts' },
  partial: { one: 'one', other: 'rest' },
  withoutOther: { one: 'one' },
};

// Russian puts 3 under "few", which `partial` lacks, so "other" steps in. Portuguese gives "rest"
// for 0 because pt-PT counts it as "other". Without an "other" form nothing is given, even where
// "one" would fit.
it.each<[key: string, locale: UiLanguageCode, params: MessageParams | undefined, text: string | undefined]>([
  ['plain', 'en', { name: 'Ada' }, 'Hello Ada'],
  ['blank', 'en', undefined, undefined],
  ['number', 'en', undefined, undefined],
  ['list', 'en', { count: 1 }, undefined],
  ['toString', 'en', undefined, undefined],
  ['posts', 'en', { count: 1 }, '1 post'],
  ['posts', 'en', { count: '1' }, '1 post'],
  ['posts', 'en', { count: 0 }, '0 posts'],
  ['posts', 'en', { count: 1.5 }, '1.5 posts'],
  ['posts', 'en', {}, undefined],
  ['posts', 'en', { count: null }, undefined],
  ['posts', 'en', { count: 'many' }, undefined],
  ['posts', 'pl', { count: 3 }, '3 few'],
  ['partial', 'ru', { count: 3 }, 'rest'],
  ['partial', 'pt', { count: 0 }, 'rest'],
  ['withoutOther', 'en', { count: 1 }, undefined],
])('resolves %s in %s with %j', (key, locale, params, text) => {
  expect(resolveMessage(catalogue, key, locale, params)).toBe(text);
});

it('finds nothing without a catalogue', () => expect(resolveMessage(undefined, 'plain', 'en')).toBeUndefined());
