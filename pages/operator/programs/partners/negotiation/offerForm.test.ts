import { expect, test } from 'vitest';
import { formatProgramMoney, minorUnitsToAmountText, parseAmountText } from '../programMoney.ts';
import { type OfferForm, offerContentFromForm, offerFormFromContent } from './offerForm.ts';

test.each([
  ['12', 1_200],
  ['12,5', 1_250],
  ['12.05', 1_205],
  ['0', 0],
  ['90071992547409.91', Number.MAX_SAFE_INTEGER],
  ['90071992547409.92', undefined],
  ['12.', undefined],
  ['.5', undefined],
  ['12.345', undefined],
  ['1 200', undefined],
  ['-1', undefined],
  ['€12', 1_200],
  ['$12', undefined],
])('“%s” is an amount of %s', (typed, amountMinor) => {
  expect(parseAmountText(typed, 'EUR')).toBe(amountMinor);
});

test('money is written to the last digit, however much it is', () => {
  expect(formatProgramMoney(123_456, 'TRY', 'tr')).toBe('₺1.234,56');
  expect(formatProgramMoney(Number.MAX_SAFE_INTEGER, 'USD', 'en')).toBe('$90,071,992,547,409.91');
  expect(minorUnitsToAmountText(5)).toBe('0.05');
  for (const wrong of [-1, 1.5]) expect(() => formatProgramMoney(wrong, 'USD', 'en')).toThrow('INVALID_PROGRAM_AMOUNT');
  expect(() => formatProgramMoney(1, 'JPY', 'en')).toThrow('INVALID_PROGRAM_CURRENCY');
});

const form: OfferForm = {
  amountText: '0',
  currency: 'EUR',
  scope: ' Three videos',
  unit: 'video',
  quantityText: '3',
  startAt: '2027-05-01T09:00:00.000Z',
  endAt: '2027-06-01T09:00:00.000Z',
  pricingDescription: '🐟'.repeat(4_000),
  validUntil: '2027-04-01T09:00:00.000Z',
};
const now = Date.parse('2027-03-01T09:00:00.000Z');

test('an offer goes out as it was typed, and comes back so', () => {
  const content = offerContentFromForm(form, now);
  expect(content).toMatchObject({ price: { amountMinor: 0, currency: 'EUR' }, scope: ' Three videos', quantity: 3 });
  expect(offerFormFromContent(content)).toEqual({ ...form, amountText: '0.00' });
});

test.each<[what: string, changes: Partial<OfferForm>]>([
  ['a quantity that begins with nothing', { quantityText: '03' }],
  ['an end that is the beginning', { endAt: form.startAt }],
  ['what no longer holds', { validUntil: new Date(now).toISOString() }],
  ['a scope of blanks', { scope: '   ' }],
  ['one character too many', { pricingDescription: `${form.pricingDescription}🐟` }],
  ['no currency', { currency: '' }],
  ['no date', { startAt: '' }],
])('%s is no offer', (_, changes) => {
  expect(offerContentFromForm({ ...form, ...changes }, now)).toBeNull();
});
