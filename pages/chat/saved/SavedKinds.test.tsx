import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { SavedKinds } from './SavedKinds.tsx';

test('whoever comes by keys from another kind of saved things is among the kinds again', () => {
  renderInShell(<SavedKinds />);
  expect(document.activeElement).toBe(screen.getByRole('heading', { name: 'Saved' }).parentElement);
});
