import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CategoryChange, CategoryDraft } from '../categoryRecords.ts';
import { CategoryDialog } from './CategoryDialog.tsx';

const slots = [{ slotNumber: 1, currentCategoryId: null }];
const empty: CategoryDraft = { organizationId: crypto.randomUUID(), version: '1', slots, categories: [] };

const change = vi.fn(async (_: CategoryChange) => failure('NETWORK'));
let renew: (draft: CategoryDraft) => void;
function Page() {
  const [draft, setDraft] = useState(empty);
  renew = setDraft;
  return <CategoryDialog category={undefined} draft={draft} names={undefined} change={change} onClose={() => {}} />;
}

test('a category that is there already, and only its reply was lost, isn’t made a second time', async () => {
  renderInShell(<Page />);
  fireEvent.change(await screen.findByLabelText(/^Category name/), { target: { value: 'Cups' } });
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  press('Save change');
  await screen.findByRole('alert');
  const { newCategoryId = '' } = change.mock.lastCall![0] as { newCategoryId?: string };
  const none = { draftProductIds: [], publishedProductIds: [], assignedTotal: 0 };
  const cups = { categoryId: newCategoryId, label: 'Cups', slug: 'cups', ...none };
  act(() => renew({ ...empty, version: '2', categories: [cups] }));
  press('Retry the same save');
  await waitFor(() =>
    expect(change.mock.lastCall![0]).toMatchObject({ kind: 'update_category', categoryId: newCategoryId }),
  );
});
