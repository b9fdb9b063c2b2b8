import { fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunityBotsPanel } from './CommunityBotsPanel.tsx';

let storage: ReturnType<typeof stubLocalStorage>;
beforeEach(() => {
  storage = stubLocalStorage();
});

test('the token of a bot shows once, is stored nowhere, and holds until somebody revokes it', async () => {
  const section = { community: sampleCommunity({ id: 'sky' }) } as ManagementSectionProps;
  const view = renderInShell(<CommunityBotsPanel {...section} />);
  const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));
  await press('Add bot');
  await press('Add bot');
  await press('Create token: Workspace Bot 2');
  const token = (await screen.findByText(/^\w+_[0-9a-f]{12}_[0-9a-f]{64}$/)).textContent!;
  expect([...storage.items.values()].join()).not.toContain(token);

  view.unmount();
  renderInShell(<CommunityBotsPanel {...section} />);
  await screen.findByText(new RegExp(token.split('_')[1]!));
  expect(screen.queryByText(token)).toBeNull();
  await press('Revoke: Workspace Bot 2');
  await screen.findByText('Revoked');
  await press('Remove: Workspace Bot 2');
  await press('Remove');
  await waitFor(() => expect(screen.queryByText('Workspace Bot 2')).toBeNull());
  screen.getByText('Workspace Bot 1');
});
