import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { add } from '#shell/kernel/slot.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ownerSections } from '../../owner/ownerSections.ts';
import type { TeamRole } from '../../owner/teamRoles.ts';
import { createEditorState } from './editedProduct.ts';
import { ProductForm } from './ProductForm.tsx';
import type { useProductOwnerController } from './useProductOwnerController.ts';

const editors: TeamRole[] = ['organization_owner'];
const settings = add(ownerSections, 1, { key: 'settings', icon: 'settings', label: () => '', editors, load: vi.fn() });

test.each([
  ['organization_owner', 1],
  ['content_manager', 0],
])('whose shop isn’t known by its address yet is led to where that is named, if they may: %s', async (role, ways) => {
  const product = { organizationId: 'kettles', membershipRole: role, draft: { version: '1' } };
  const outcome = { kind: 'publish', error: { code: 'BUSINESS_DESTINATION_UNVERIFIED', message: '' } };
  const editing = { edited: { ...createEditorState(), product, baseVersion: '1' }, outcome, write: vi.fn() };
  renderInShell(
    <ProductForm
      editing={editing as unknown as ReturnType<typeof useProductOwnerController>}
      addresses={new Map()}
      onDetails={undefined}
    />,
    [{ name: 'settings', adds: [settings] }],
  );
  await screen.findByText(/^The sales domain has not been verified/);
  expect(screen.queryAllByRole('button', { name: 'Settings' })).toHaveLength(ways);
});
