import { expect, test } from 'vitest';
import { initials } from './initials.ts';

test.each([
  ['Ada King Lovelace', 'en', 'AL'],
  ['Lucía Ferrer Ibáñez', 'es', 'LF'],
  ['ilker', 'tr', 'İ'],
  ['E\u0301ric 👩‍💻', 'fr', 'E\u0301👩‍💻'],
  [' ', 'en', ''],
])('shortens "%s"', (name, locale, letters) => expect(initials(name, locale)).toBe(letters));
