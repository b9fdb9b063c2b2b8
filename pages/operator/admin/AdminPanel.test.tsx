import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { AdminPanel } from './AdminPanel.tsx';

const world = openSmallWorld({ signedIn: 'dora' });
const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));

test('administrators see how many came on which day and what became of them, and nobody else does', async () => {
  const { unmount } = renderInShell(<AdminPanel view="adminPanel" />);
  await press('Users');
  const days = await screen.findByRole('table', { name: 'Daily records' });
  fireEvent.click(within(days).getByRole('button'));
  const details = await screen.findByRole('complementary', { name: 'Record details' });
  await within(details).findByText('4 / 4');
  await press('Kivo and finance');
  await screen.findByText('Balanced');
  expect(screen.queryByRole('complementary')).toBeNull();

  unmount();
  setBackendClientOverride(world.ben);
  renderInShell(<AdminPanel view="adminPanel" />);
  await screen.findByText('This panel requires app administrator access.');
});
