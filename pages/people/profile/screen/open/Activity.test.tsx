import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { Activity } from './Activity.tsx';

test('a picture without words is named in the reader’s language', () => {
  const shared = { id: 'a', type: 'media_share', title: 'Boats', preview: 'Shared 1 media attachment.' } as const;
  renderInShell(<Activity activity={{ ...shared, createdAt: '2026-01-01T12:00:00Z' }} pictures={[]} />);
  expect(screen.getByRole('button').textContent).toMatch(/Photo or video$/);
});
