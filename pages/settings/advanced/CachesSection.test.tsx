import { fireEvent, screen } from '@testing-library/react';
import { test } from 'vitest';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { CachesSection } from './CachesSection.tsx';

test('whoever makes room is told first that the logs go for good', async () => {
  renderInShell(
    <>
      <CachesSection />
      <DialogLayer />
    </>,
  );
  const clearAll = await screen.findByRole('button', { name: 'Clear · Everything that loads again by itself' });
  fireEvent.click(clearAll);
  await screen.findByText(/Clear the logs on this device\? This can’t be undone/);
});
