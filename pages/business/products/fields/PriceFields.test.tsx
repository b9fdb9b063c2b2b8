import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { Price } from '../productCore.ts';
import { PriceFields } from './PriceFields.tsx';

let price: Price = { priceDisplayMode: 'fixed_price', amountMinor: 24_990, maximumAmountMinor: null, currency: 'USD' };

function Fields() {
  const [shown, setShown] = useState(price);
  price = shown;
  return <PriceFields price={shown} onChange={setShown} />;
}

async function pay(currency: string) {
  fireEvent.click(screen.getByRole('combobox', { name: 'Currency' }));
  fireEvent.change(screen.getByRole('combobox', { name: 'Currency' }), { target: { value: currency } });
  fireEvent.click(await screen.findByRole('option', { name: new RegExp(`^${currency}`) }));
}

test('a wrong currency, chosen for a moment, changes no price', async () => {
  renderInShell(<Fields />);
  await pay('JPY');
  await screen.findByText('Enter a valid number.');
  expect(price.amountMinor).toBeNaN();
  await pay('USD');
  expect(price).toMatchObject({ currency: 'USD', amountMinor: 24_990 });
});
