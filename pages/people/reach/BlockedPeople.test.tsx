/*
 * Makes the first read of the block list fail and the next one succeed, and checks that the hint
 * for an empty list appears only after the success.
 */
import { fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { BlockedPeople } from './BlockedPeople.tsx';

const world = openSmallWorld();
afterEach(() => setBackendClientOverride(undefined));

test('nobody reads that they have blocked nobody before that is known', async () => {
  setBackendClientOverride(world.ada);
  const mend = world.trouble.refuse('rpc/list_blocked_users', 500);
  renderInShell(<BlockedPeople />);
  const retry = await screen.findByRole('button', { name: 'Retry' });
  expect(screen.queryByText(/^If someone bothers you/)).toBeNull();
  // The refusal has to be lifted before the click, or the retry would fail like the first read.
  mend();
  fireEvent.click(retry);
  await screen.findByText(/^If someone bothers you/);
});
