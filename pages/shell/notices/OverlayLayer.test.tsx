import { act, fireEvent, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { provide } from '../kernel/service.ts';
import { renderInShell } from '../start/renderInShell.tsx';
import { OverlayLayer, settingsDialog } from './OverlayLayer.tsx';

test('settings that can’t be loaded say so, are tried again, and leave everything else as it is', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.fn(() => Promise.reject(new TypeError('Failed to fetch')));
  const provides = [provide(settingsDialog, load)];
  const { shell } = renderInShell(<OverlayLayer />, [{ name: 'settings', provides }], 'linus');
  act(() => void shell.overlays.openSettings('Account'));
  const press = async (name: string) =>
    fireEvent.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name }));
  await press('Try again');
  await press('Close');
  expect(load).toHaveBeenCalledTimes(2);
  expect(shell.overlays.getSnapshot().settings).toBeNull();
  vi.restoreAllMocks();
});
