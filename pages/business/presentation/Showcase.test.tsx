import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { catalogueService } from '../catalogue/catalogueService.ts';
import { Showcase } from './Showcase.tsx';

const world = openSmallWorld({ signedIn: 'ben', each: true });

async function show() {
  addWorkshop(world.db);
  const read = await catalogueService.getCatalog({ businessSlug: 'atolye-isik', categoryId: null, pages: 1 });
  const products = dataOf(read)!.data.items.slice(0, 2);
  const slides = products.map(({ productId }) => ({
    id: productId,
    productId,
    headline: '',
    description: '',
    chips: [],
  }));
  const place = { x: 0.5, y: 0.5, imageX: 0, imageY: 0, imageWidth: 0.5 };
  const items = products.map(({ productId }) => ({ productId, ...place }));
  const scenes = ['Desk', 'Shelf'].map(title => ({ id: crypto.randomUUID(), title, description: '', items }));
  const ways = { onOpen: vi.fn(), onQuickView: vi.fn() };
  const { container } = renderInShell(<Showcase {...ways} slides={slides} scenes={scenes} products={products} />);
  return { ...ways, products, container };
}

test('products in the spotlight follow each other, round and round, and each can be looked at', async () => {
  const { onQuickView, products, container } = await show();
  const shown = () => container.querySelector('article:not([inert]) h4')!.textContent;
  const names = products.map(({ name }) => name);
  const seen = [shown()];
  for (let turn = 0; turn < 2; turn += 1) {
    fireEvent.click(screen.getByRole('button', { name: 'Next product' }));
    seen.push(shown());
  }
  fireEvent.click(screen.getByRole('button', { name: 'Previous product' }));
  expect([...seen, shown()]).toEqual([names[0], names[1], names[0], names[1]]);
  fireEvent.click(screen.getByRole('button', { name: `Quick view: ${names[1]}` }));
  expect(onQuickView).toHaveBeenCalledWith(products[1]);
});

test('a point in a setup first says what is there, and stays when it was pressed', async () => {
  const { onOpen, products } = await show();
  const [{ name } = { name: '' }] = products;
  const point = screen.getByRole('button', { name: `1: ${name}` });
  fireEvent.click(point);
  expect(onOpen).not.toHaveBeenCalled();
  const card = screen.getByRole('button', { name: `Open ${name}` });
  within(card).getByText(/₺/);
  fireEvent.click(card);
  expect(onOpen).toHaveBeenCalledWith(products[0]);
  fireEvent.keyDown(point, { key: 'Escape' });
  expect(screen.queryByRole('button', { name: `Open ${name}` })).toBeNull();
});

test('arrow keys go through the setups, round and round', async () => {
  await show();
  const press = (key: string) => fireEvent.keyDown(document.activeElement!, { key });
  screen.getByRole('tab', { name: 'Desk' }).focus();
  press('ArrowRight');
  await screen.findByRole('heading', { name: 'Shelf' });
  press('ArrowRight');
  await screen.findByRole('heading', { name: 'Desk' });
});
