/*
 * Checks that a price field remembers what kind of price it held while it is empty. A small
 * stateful parent hands every change back as the next offer, so the second edit meets what the
 * first one left behind.
 */
import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { DetailedOffer } from '../structuredProductDetails.ts';
import { VariantOffer } from './VariantOffer.tsx';
import { makeOffer } from './variantOffers.ts';

function Row({ offer: first, hear }: { offer: DetailedOffer; hear: (changes: Partial<DetailedOffer>) => void }) {
  const [offer, setOffer] = useState(first);
  function change(_: string, changes: Partial<DetailedOffer>) {
    hear(changes);
    // Without this merge the field would still see "starting_from" on the second edit and send the
    // amount alone.
    setOffer({ ...offer, ...changes });
  }
  return <VariantOffer variantId="red" offer={offer} currency="USD" onChange={change} />;
}

test('a price that is emptied and written anew stays of its kind', () => {
  const hear = vi.fn();
  renderInShell(
    <Row offer={{ ...makeOffer([]), priceDisplayMode: 'starting_from', amountMinor: 10_000 }} hear={hear} />,
  );
  const field = screen.getByRole('textbox', { name: /Price/ });
  // The empty text turns the mode to "not_displayed"; "90" then has to bring "starting_from" back,
  // with 9_000 minor units.
  for (const value of ['', '90']) fireEvent.change(field, { target: { value } });
  expect(hear).toHaveBeenLastCalledWith(
    expect.objectContaining({ priceDisplayMode: 'starting_from', amountMinor: 9_000 }),
  );
});
