import { fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { WindowsStartupPage } from './WindowsStartupPage.tsx';

afterEach(() => vi.unstubAllGlobals());

test.each(['Start with your computer', 'Close to tray'])(
  '“%s” stays on and open to another try when the host refuses',
  async name => {
    const pushToast = vi.spyOn(toasts, 'pushToast');
    const refuse = async () => ({ ok: false, error: 'SETTINGS_WRITE_FAILED' });
    vi.stubGlobal('zuvanDesktop', {
      settings: { get: async () => ({ ok: true, settings: { closeBehavior: 'tray' } }), set: refuse },
      startup: { getState: async () => ({ ok: true, supported: true, enabled: true }), setEnabled: refuse },
      tray: { setCloseToTray: async () => ({ ok: true, supported: true }) },
    });
    renderInShell(<WindowsStartupPage />);
    const find = () => screen.getByRole<HTMLInputElement>('switch', { name: new RegExp(name), checked: true });
    await vi.waitFor(find);
    fireEvent.click(find());
    await vi.waitFor(() => expect(pushToast).toHaveBeenCalledWith(expect.any(String), 'error'));
    expect(screen.getAllByRole('switch', { checked: true })).toHaveLength(3);
  },
);
