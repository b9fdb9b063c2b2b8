import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { add } from '#shell/kernel/slot.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { SettingsModal } from './SettingsModal.tsx';
import { settingsPages } from './settingsPages.ts';

test('whoever has gone on to another page stays there, however late the one before arrives', async () => {
  const late = Promise.withResolvers<() => string>();
  const pages = [
    add(settingsPages, 1, { section: 'Account', icon: 'user', load: async () => () => 'Who you are' }),
    add(settingsPages, 2, { section: 'Storage', icon: 'stack', load: () => late.promise }),
    add(settingsPages, 3, { section: 'Appearance', icon: 'palette', load: async () => () => 'How it looks' }),
  ];
  renderInShell(<SettingsModal section="Account" onClose={vi.fn()} />, [{ name: 'settings', adds: pages }]);
  await screen.findByText('Who you are');
  fireEvent.click(screen.getByRole('button', { name: 'Storage' }));
  fireEvent.click(screen.getByRole('button', { name: 'Appearance' }));
  await screen.findByText('How it looks');
  await act(async () => late.resolve(() => 'What is stored'));
  expect(screen.queryByText('What is stored')).toBeNull();
});
