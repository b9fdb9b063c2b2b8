import { fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { StoragePage } from './StoragePage.tsx';

afterEach(() => vi.unstubAllGlobals());

test('people hear that a folder could not be opened', async () => {
  const open = vi.fn(async (folder: string) => ({ ok: folder === 'downloads', error: 'OPEN_PATH_FAILED' }));
  const pushToast = vi.spyOn(toasts, 'pushToast');
  vi.stubGlobal('zuvanDesktop', { appPaths: { open } });
  renderInShell(<StoragePage />);
  fireEvent.click(await screen.findByRole('button', { name: 'Open downloads' }));
  fireEvent.click(screen.getByRole('button', { name: 'Open logs folder' }));
  await vi.waitFor(() =>
    expect(pushToast.mock.calls).toEqual([['The folder couldn’t be opened. Try again.', 'error']]),
  );
  expect(open.mock.calls.flat()).toEqual(['downloads', 'logs']);
});
