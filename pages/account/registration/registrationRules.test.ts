import { expect, test } from 'vitest';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import { describeRegistrationCountry, parseRegistrationCountry } from './registrationCountry.ts';
import { isValidFullName, parseBirthDate, passesRegistrationAgeCheck } from './registrationRules.ts';

test.each([
  ['2008-02-29', 'DE', 18, '2026-02-28T00:00Z', true],
  ['2008-02-29', 'DE', 18, '2026-02-27T23:59Z', false],
  ['2010-06-01', 'FR', 15, '2025-06-01T00:00Z', true],
  ['2010-06-02', 'FR', 15, '2025-06-01T23:59Z', false],
  ['2010-13-01', 'FR', 15, '2040-01-01T00:00Z', false],
  ['2024-01-01', 'TR', 18, '2025-01-01T00:00Z', true],
])('born on %s in %s, aged %i at %s: %s', (birthDate, country, age, now, expected) => {
  expect(passesRegistrationAgeCheck(birthDate, country, age, new Date(now))).toBe(expected);
});

test.each([
  ['29', '2', '2024', '2024-02-29'],
  ['29', '2', '2023', null],
  ['31', '04', '2024', null],
  ['1', '1', '24', null],
  ['1', '1', '0000', null],
  ['+1', '1', '2024', null],
])('%s.%s.%s is %s', (day, month, year, date) => expect(parseBirthDate({ day, month, year })).toBe(date));

test('names are counted as people see them', () => {
  expect([' A ', '李明', '🙂'.repeat(100), 'a'.repeat(101)].map(isValidFullName)).toEqual([false, true, true, false]);
});

test.each([
  ['de', 'pt', { label: 'País de registo', country: 'Alemanha' }],
  ['ZZZ', 'en', null],
  [null, 'en', null],
])('the country %s in %s is %j', async (reply, locale, shown) => {
  await bringLanguage(locale);
  expect(describeRegistrationCountry(parseRegistrationCountry(reply), locale)).toEqual(shown);
});
