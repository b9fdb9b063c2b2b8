import { act, fireEvent, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '../kernel/renderInShell.tsx';
import { provide } from '../kernel/service.ts';
import { OverlayLayer, settingsDialog } from './OverlayLayer.tsx';

test('settings that can’t be loaded say so, and leave everything else as it is', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const provides = [provide(settingsDialog, () => Promise.reject(new TypeError('Failed to fetch')))];
  const { shell } = renderInShell(<OverlayLayer />, [{ name: 'settings', provides }], 'linus');
  act(() => void shell.overlays.openSettings('Account'));
  fireEvent.click(within(await screen.findByRole('alertdialog')).getByRole('button'));
  expect(shell.overlays.getSnapshot().settings).toBeNull();
  vi.restoreAllMocks();
});
