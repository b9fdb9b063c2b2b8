import { expect, test } from 'vitest';
import { limitMarks } from './limitMarks.ts';

test.each([
  ['Việt Nam'.normalize('NFD'), 'Việt Nam'.normalize('NFD')],
  ['שָׁלוֹם', 'שָׁלוֹם'],
  [`Z${'\u0335\u0321'.repeat(30)}ed`, 'Z\u0335\u0321\u0335ed'],
  ['ก็็็็็็็', 'ก็็็'],
])('%s keeps the marks that a language needs', (text, limited) => {
  expect(limitMarks(text)).toBe(limited);
});
