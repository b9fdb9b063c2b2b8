/*
 * Renders the price alert button for a real product of the local sample backend while reading the
 * alert is refused, and expects a message that asks to try again. The toast region is rendered
 * beside the button because the message appears there.
 */
import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { addWorkshop } from '../../../local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { configureProduct } from '../product/configureProduct.ts';
import { productService } from '../product/productService.ts';
import type { PublishedProduct } from '../product/publishedProduct.ts';
import { PriceAlertButton } from './PriceAlertButton.tsx';

const world = openSmallWorld({ signedIn: 'ben' });

test('whoever wants an alert that can’t be read hears why', async () => {
  addWorkshop(world.db);
  const address = { businessSlug: 'atolye-isik', productSlug: 'fener', variantId: null, countryCode: null };
  const product = dataOf(await productService.getPublishedProduct(address)) as PublishedProduct;
  const configuration = configureProduct(product, product.defaultVariantId, null)!;
  // Refused only after the product has been read, and before the button appears, so its very first
  // read of the alert already fails.
  world.trouble.refuse('rpc/get_business_product_price_alert_v1', 503);
  const piece = { product, latest: createStore(product), configuration, countryCode: null, onOutdated: vi.fn() };
  renderInShell(
    <>
      <PriceAlertButton {...piece} />
      <ToastRegion />
    </>,
    [],
    smallPeople.ben.id,
  );
  const bell = screen.getByRole('button', { name: 'Price alert' });
  // The click is part of what is repeated: a press that comes too early shows no message, so each
  // round presses again until one does.
  await vi.waitFor(() => {
    fireEvent.click(bell);
    expect(screen.queryByText(/try again/i)).not.toBeNull();
  });
});
