import { expect, test } from 'vitest';
import type { UiLanguageCode } from '#contract/languages.ts';
import { createMoneyFormat } from './createMoneyFormat.ts';
import { formatMinorUnits, parseMinorUnits } from './minorUnits.ts';
import { writeMoney } from './writeMoney.ts';

test.each<[string, string, number, UiLanguageCode?]>([
  ['12', 'USD', 1_200],
  ['12.5', 'USD', 1_250],
  [' 12,50 ', 'USD', 1_250],
  ['12.505', 'USD', Number.NaN],
  ['1,450', 'TRY', 145_000],
  ['1,450', 'TRY', Number.NaN, 'tr'],
  ['1.450', 'TRY', 145_000, 'tr'],
  ['1,450', 'KWD', 1_450, 'tr'],
  ['1.450,00', 'TRY', 145_000],
  ['1,234,567.8', 'USD', 123_456_780, 'tr'],
  ['1 450', 'TRY', 145_000],
  ['1\u202f450,5', 'EUR', 145_050, 'fr'],
  ['1,45,000', 'USD', Number.NaN],
  ['0,450', 'USD', Number.NaN],
  ['1 45', 'USD', Number.NaN],
  ['-1', 'USD', Number.NaN],
  ['.5', 'USD', Number.NaN],
  ['100', 'JPY', 100],
  ['100.0', 'JPY', Number.NaN],
  ['12345678901234567', 'JPY', Number.NaN],
  ['12', 'US', Number.NaN],
  ['38 €', 'EUR', 3_800],
  ['€38,50', 'EUR', 3_850],
  ['38 eur', 'EUR', 3_800],
  ['1.450 TL', 'TRY', 145_000, 'tr'],
  ['US$ 38', 'USD', 3_800],
  ['38 $US', 'USD', 3_800],
  ['$38', 'EUR', Number.NaN],
  ['38 €', 'USD', Number.NaN],
  ['€', 'EUR', Number.NaN],
  ['€38€', 'EUR', Number.NaN],
])('reads "%s" in %s as %d', (text, currency, amount, locale = 'en') =>
  expect(parseMinorUnits(text, currency, locale)).toBe(amount),
);

test('writes prices as people type them', () => {
  expect([
    formatMinorUnits(1_250, 'USD', 'en'),
    formatMinorUnits(1_250, 'USD', 'tr'),
    formatMinorUnits(100, 'JPY', 'en'),
  ]).toEqual(['12.50', '12,50', '100']);
});

test.each(['COP', 'HUF', 'IDR', 'PKR'])('a price in %s is the same on every device', currency => {
  const minor = parseMinorUnits('12500', currency, 'en');
  const written = [writeMoney({ currency, minor }, 'en'), createMoneyFormat(currency, 'en').write(minor)];
  expect([minor, ...written.map(text => text.replace(/^\D+/, ''))]).toEqual([1_250_000, '12,500.00', '12,500']);
});
