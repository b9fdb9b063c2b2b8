import { fireEvent, screen } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { useScreenKeys } from './useScreenKeys.ts';

function Inbox() {
  const search = useRef<HTMLInputElement>(null);
  useScreenKeys(search);
  return <input ref={search} />;
}

test('Ctrl + F leads into the search on a Russian keyboard too', () => {
  renderInShell(<Inbox />);
  fireEvent.keyDown(document.body, { key: 'а', code: 'KeyF', ctrlKey: true });
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
});
