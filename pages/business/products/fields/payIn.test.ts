import { expect, test } from 'vitest';
import type { Price } from '../productCore.ts';
import { payIn } from './payIn.ts';

test('a wrong currency, chosen for a moment, changes no price', () => {
  const lamp: Price = {
    priceDisplayMode: 'fixed_price',
    amountMinor: 24_990,
    maximumAmountMinor: null,
    currency: 'USD',
  };
  const yen = payIn(lamp, { amountMinor: '', maximumAmountMinor: '' }, 'JPY', 'en');
  expect(yen).toMatchObject({ texts: { amountMinor: '249.90' }, price: { amountMinor: Number.NaN } });
  expect(payIn(yen.price, yen.texts, 'USD', 'en').price).toEqual(lamp);
});
