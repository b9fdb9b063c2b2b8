import { fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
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
