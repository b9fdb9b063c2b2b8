import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CategoryChange, CategoryDraft } from '../categoryRecords.ts';
import { CategoryDialog } from './CategoryDialog.tsx';

const slots = [{ slotNumber: 1, currentCategoryId: null }];
const empty: CategoryDraft = { organizationId: crypto.randomUUID(), version: '1', slots, categories: [] };

const none = { draftProductIds: [], publishedProductIds: [], assignedTotal: 0 };

const change = vi.fn(async (_: CategoryChange) => failure('NETWORK'));
let renew: (draft: CategoryDraft) => void;
function Page({ first = empty }) {
  const [draft, setDraft] = useState(first);
  renew = setDraft;
  const category = first.categories[0] && (draft.categories[0] ?? first.categories[0]);
  return <CategoryDialog category={category} draft={draft} names={undefined} change={change} onClose={() => {}} />;
}
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const nameField = () => screen.findByLabelText<HTMLInputElement>(/^Category name/);

test('a category that is there already, and only its reply was lost, isn’t made a second time', async () => {
  renderInShell(<Page />);
  fireEvent.change(await nameField(), { target: { value: 'Cups' } });
  press('Save change');
  await screen.findByRole('alert');
  const { newCategoryId = '' } = change.mock.lastCall![0] as { newCategoryId?: string };
  const cups = { categoryId: newCategoryId, label: 'Cups', slug: 'cups', ...none };
  act(() => renew({ ...empty, version: '2', categories: [cups] }));
  press('Retry the same save');
  await waitFor(() =>
    expect(change.mock.lastCall![0]).toMatchObject({ kind: 'update_category', categoryId: newCategoryId }),
  );
});

test('what a colleague changes or archives meanwhile is neither taken back nor called saved', async () => {
  const cups = { categoryId: crypto.randomUUID(), label: 'Cups', slug: 'cups', ...none };
  renderInShell(<Page first={{ ...empty, categories: [cups] }} />);
  await nameField();
  const slug = screen.getByLabelText(/^Short name/);
  fireEvent.change(slug, { target: { value: 'mugs' } });
  act(() => renew({ ...empty, version: '2', categories: [{ ...cups, label: 'Mugs' }] }));
  press('Save change');
  await waitFor(() => expect(change.mock.lastCall![0]).toMatchObject({ label: 'Mugs', slug: 'mugs' }));

  act(() => renew({ ...empty, version: '3' }));
  await screen.findByText('This category or slot changed. Choose it again from the current list.');
  expect(slug).toHaveProperty('value', 'mugs');
  expect(screen.getByRole('button', { name: /save/i })).toHaveProperty('disabled', true);
});
