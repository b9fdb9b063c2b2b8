import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CategoryDraft } from '../categoryRecords.ts';
import { ChooseProductsDialog } from './ChooseProductsDialog.tsx';

test('a product that is gone can be taken out of its category, so that another finds a place', async () => {
  const [cup, gone, categoryId] = Array.from({ length: 3 }, () => crypto.randomUUID() as string);
  const category = { label: 'Cups', slug: 'cups', publishedProductIds: [], assignedTotal: 1 };
  const cups = { ...category, categoryId: categoryId!, draftProductIds: [gone!] };
  const draft: CategoryDraft = { organizationId: crypto.randomUUID(), version: '1', slots: [], categories: [cups] };
  const change = vi.fn(async (): Promise<ServiceResult> => ({ ok: true, data: undefined }));
  const names = new Map([[cup!, 'Cup']]);
  renderInShell(<ChooseProductsDialog category={cups} draft={draft} names={names} change={change} onClose={vi.fn()} />);
  fireEvent.click(await screen.findByRole('checkbox', { name: 'Product information unavailable' }));
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(change).toHaveBeenCalledWith({ kind: 'unassign_product', categoryId, productId: gone }));
});
