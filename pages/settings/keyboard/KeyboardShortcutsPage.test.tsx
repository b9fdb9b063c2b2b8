import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { KeyboardShortcutsPage } from './KeyboardShortcutsPage.tsx';

test('whoever turns to something else isn’t asked for keys any more', () => {
  renderInShell(<KeyboardShortcutsPage />);
  const keys = screen.getByRole('button', { name: /^Quick search/ });
  const before = keys.textContent;
  fireEvent.click(keys);
  expect(keys.textContent).not.toBe(before);
  fireEvent.blur(keys);
  expect(keys.textContent).toBe(before);
});
