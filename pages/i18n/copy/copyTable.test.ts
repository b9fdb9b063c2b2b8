/*
 * Checks that a table picks the right text for a language and that single-brace placeholders are
 * filled.
 */
import { expect, it } from 'vitest';
import { createCopyTable, formatCopy } from './copyTable.ts';

/**
 * Each text is its own language code, so the title shows which position was read.
 */
const inTen = ['en', 'tr', 'de', 'fr', 'es', 'it', 'pt', 'nl', 'pl', 'ru'] as const;
const turkishFirst = ['tr', 'en', 'de', 'fr', 'es', 'it', 'pt', 'nl', 'pl', 'ru'] as const;

it.each([
  ['nl', 'nl'],
  ['TR-cy', 'tr'],
  ['ja', 'en'],
])('answers the texts of %s', (language, code) => {
  expect(createCopyTable({ title: inTen })(language)).toEqual({ locale: code, title: code });
  expect(createCopyTable({ title: turkishFirst }, turkishFirst)(language)).toEqual({ locale: code, title: code });
});

// Names are letters only, so `title2` stays; of double braces the outer pair remains.
it.each([
  ['Clip {title}', { title: 'Sunset' }, 'Clip Sunset'],
  ['Clip {title}', { title: null }, 'Clip {title}'],
  ['Clip {title2}', { title2: 'Sunset' }, 'Clip {title2}'],
  ['Clip {{title}}', { title: 'Sunset' }, 'Clip {Sunset}'],
  ['Clip {toString}', {}, 'Clip {toString}'],
])('fills %j from %j', (text, values, filled) => expect(formatCopy(text, values)).toBe(filled));
