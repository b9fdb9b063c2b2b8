/*
 * Follows the price alert toggle through refused reads, lost replies and a backend that doesn't
 * answer, using a product of the local sample backend. Both tests render the same page through one
 * helper and watch the bell's pressed state and the toasts.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { beforeAll, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { productService } from '../product/productService.ts';
import type { PublishedProduct } from '../product/publishedProduct.ts';
import { resolveProductConfiguration } from '../product/resolveProductConfiguration.ts';
import { PriceAlertToggle } from './PriceAlertToggle.tsx';
import { priceAlertService } from './priceAlertService.ts';

const world = openSmallWorld({ signedIn: 'ben' });
beforeAll(() => addWorkshop(world.db));

/**
 * Lets a test take the toggle off the page while the toast region, which stands outside, stays.
 * Only so can it be seen that a message goes away with the toggle.
 */
function Page({ children }: { children: ReactNode }) {
  const [isOpen, setOpen] = useState(true);
  return (
    <>
      {isOpen && children}
      <button type="button" onClick={() => setOpen(false)}>
        Leave
      </button>
    </>
  );
}
async function show() {
  const address = { businessSlug: 'atolye-isik', productSlug: 'fener', variantId: null, countryCode: null };
  const product = dataOf(await productService.getPublishedProduct(address)) as PublishedProduct;
  const configuration = resolveProductConfiguration(product, product.defaultVariantId, null)!;
  const piece = { product, latest: createStore(product), configuration, countryCode: null, onOutdated: vi.fn() };
  renderInShell(
    <>
      <Page>
        <PriceAlertToggle {...piece} />
      </Page>
      <ToastRegion />
    </>,
    [],
    smallPeople.ben.id,
  );
  return screen.getByRole('button', { name: 'Price alert' });
}

test('whoever wants an alert that can’t be read hears why, for as long as they look at the product', async () => {
  const mend = world.trouble.refuse('rpc/get_business_product_price_alert_v1', 503);
  const bell = await show();
  await vi.waitFor(() => {
    fireEvent.click(bell);
    expect(screen.queryByText(/try again/i)).not.toBeNull();
  });
  // Reading works again before the product is left, so no new refusal can bring the message back.
  mend();
  fireEvent.click(screen.getByRole('button', { name: 'Leave' }));
  await vi.waitFor(() => expect(screen.queryByText(/try again/i)).toBeNull());
});

test('an alert whose answer is lost counts once it is found, and can be tried again while nobody answers', async () => {
  // The spy only watches and lets the real call through; its first result is the toggle's own read
  // when it appears.
  const read = vi.spyOn(priceAlertService, 'getState');
  const bell = await show();
  // Waits for that first read inside act, so the state it brings is rendered before the bell is
  // pressed.
  await act(async () => void (await read.mock.results[0]?.value));
  read.mockRestore();
  // The change reaches the backend but its reply doesn't come back. The toggle must find out that
  // the alert is set and report success.
  const mendReply = world.trouble.loseReply('rpc/set_business_product_price_alert_v1');
  fireEvent.click(bell);
  await screen.findByText('You’ll hear when the price drops.');
  mendReply();

  // Now both procedures are cut off, so the toggle can neither change the alert nor ask how it
  // stands. Each drop gives its own function to end it.
  const mends = ['get', 'set'].map(verb => world.trouble.drop(`rpc/${verb}_business_product_price_alert_v1`));
  fireEvent.click(bell);
  const retry = await screen.findByRole('button', { name: 'Retry the same operation' });
  // With the outcome unknown, the bell keeps the last state that was confirmed, which is on.
  expect(bell.getAttribute('aria-pressed')).toBe('true');
  // Both ways are opened before the retry, which then carries out the press that was left hanging
  // and turns the alert off.
  for (const mend of mends) mend();
  fireEvent.click(retry);
  await vi.waitFor(() => expect(bell.getAttribute('aria-pressed')).toBe('false'));
});
