import { fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { CompanionPage } from './CompanionPage.tsx';
import { DEFAULT_COMPANION_PREFERENCES } from './companionPreferences.ts';

afterEach(() => vi.unstubAllGlobals());

test('keys are recorded as the system knows them, and what the host refuses is shown as it stands there', async () => {
  let stored = DEFAULT_COMPANION_PREFERENCES;
  const setPreferences = vi.fn(async (changes: object) => {
    if ('alwaysOnTop' in changes) throw new Error('The file is full.');
    stored = { ...stored, ...changes };
    return stored;
  });
  vi.stubGlobal('zuvanDesktop', { companion: { getPreferences: async () => stored, setPreferences } });
  renderInShell(<CompanionPage />);
  const recorder = await screen.findByRole('button', { name: /Quick reply/ });
  fireEvent.click(recorder);
  fireEvent.keyDown(recorder, { key: 'k', code: 'KeyK', ctrlKey: true, altKey: true });
  await vi.waitFor(() =>
    expect(setPreferences).toHaveBeenCalledWith({
      shortcuts: { ...DEFAULT_COMPANION_PREFERENCES.shortcuts, quickReply: 'CommandOrControl+Alt+K' },
    }),
  );
  const onTop = screen.getByRole('switch', { name: /Always on top/ });
  fireEvent.click(onTop);
  expect(onTop.getAttribute('aria-checked')).toBe('true');
  await vi.waitFor(() => expect(onTop.getAttribute('aria-checked')).toBe('false'));
});

test('keys are called as they stand on the keyboard', async () => {
  vi.stubGlobal('zuvanDesktop', { companion: { getPreferences: async () => DEFAULT_COMPANION_PREFERENCES } });
  renderInShell(
    <I18nProvider locale="de">
      <CompanionPage />
    </I18nProvider>,
  );
  await screen.findByText('Strg + Umschalt + Y');
});

test('whether Corvela stays in the tray is the same choice here as for the whole application', async () => {
  const pushToast = vi.spyOn(toasts, 'pushToast');
  const answer = async () => DEFAULT_COMPANION_PREFERENCES;
  const settings = { closeBehavior: 'quit' };
  vi.stubGlobal('zuvanDesktop', {
    companion: { getPreferences: answer, setPreferences: answer },
    settings: { get: async () => ({ ok: true, settings }), set: async () => ({ ok: true, settings }) },
  });
  renderInShell(<CompanionPage />);
  const staying = await screen.findByRole('switch', { name: /Close to tray/ });
  await vi.waitFor(() => expect(staying.getAttribute('aria-checked')).toBe('false'));
  // Without a tray it stays so, and nobody reads that it was saved.
  fireEvent.click(staying);
  await vi.waitFor(() => expect(pushToast.mock.calls).toEqual([[expect.stringMatching(/couldn’t be saved/), 'error']]));
  expect(staying.getAttribute('aria-checked')).toBe('false');
});

test('games are noticed only by name, and only where the system tells which ones run', async () => {
  let stored = DEFAULT_COMPANION_PREFERENCES;
  const setPreferences = async (changes: object) => {
    stored = { ...stored, ...changes };
    return stored;
  };
  const companion = { getPreferences: async () => stored, setPreferences };
  const open = (platform: string) => {
    vi.stubGlobal('zuvanDesktop', {
      companion,
      getRuntimeInfo: () => ({ runtime: 'desktop', platform, versions: {} }),
    });
    return renderInShell(<CompanionPage />);
  };
  const onLinux = open('linux');
  await screen.findByText(/aren’t noticed automatically/);
  expect(screen.queryByRole('switch', { name: /Notice games/ })).toBeNull();
  onLinux.unmount();

  open('win32');
  fireEvent.click(await screen.findByRole('switch', { name: /Notice games/ }));
  await screen.findByText(/Add a game/);
  const field = screen.getByRole('textbox', { name: 'Game processes' });
  fireEvent.change(field, { target: { value: 'lowtide.exe' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  fireEvent.click(await screen.findByRole('button', { name: /: lowtide/ }));
  await vi.waitFor(() => expect(stored).toMatchObject({ gamingAutoDetectionExplicit: true, gamingProcessNames: [] }));
});
