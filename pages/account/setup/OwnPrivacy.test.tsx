import { fireEvent, render, screen, within } from '@testing-library/react';
import { test } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { OwnPrivacy } from './OwnPrivacy.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

test('whoever goes on to the next step at once hears that everybody can still write to them', async () => {
  const { unmount } = renderInShell(<OwnPrivacy />, [], smallPeople.ada.id);
  world.trouble.refuse('rpc/update_direct_message_privacy', 429);
  const writing = await screen.findByRole('radiogroup', { name: 'Who can write to you?' });
  fireEvent.click(within(writing).getByRole('radio', { name: 'Nobody' }));
  unmount();
  render(<ToastRegion />);
  await screen.findAllByText(/^That wasn’t saved/);
});
