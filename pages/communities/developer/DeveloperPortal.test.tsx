/*
 * Renders the portal's row together with the dialog layer in a shell, and walks from the row into
 * the list of webhooks. The backend is a small local world, in which a webhook is really created
 * before it is looked for.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { DeveloperPortalRow } from './DeveloperPortalRow.tsx';

const world = openSmallWorld();
const ownerId = smallPeople.ada.id;
/**
 * Uses a query that gives null when there is no such button, since the tests also need to see that
 * the row is absent.
 */
const entry = () => screen.queryByRole('button', { name: 'Open' });

function open(userId: string) {
  const content = (
    <>
      <DeveloperPortalRow />
      <DialogLayer />
    </>
  );
  const view = renderInShell(content, [], userId);
  const community = sampleCommunity({ id: small.community, ownerId });
  // The row reads the community from the store, so it has to be put there by hand. Ada owns it
  // whoever is looking.
  act(() => view.shell.use(communityStore).replaceCommunities([community]));
  return view;
}
// The client and the flags are shared by the whole module, so they would reach into later tests.
afterEach(() => {
  setBackendClientOverride(undefined);
  act(() => void featureFlagService.clearRuntimeOverrides());
});

test('those who manage a community see its webhooks, once the portal is open to anybody at all', async () => {
  const hook = { target_community_id: small.community, target_channel_id: small.general, webhook_avatar_url: null };
  await world.ada.rpc('create_channel_webhook', { ...hook, target_webhook_name: 'Build news' });
  setBackendClientOverride(world.ada);
  const view = open(ownerId);
  // Ada may manage the community, yet the flag is still off.
  expect(entry()).toBeNull();
  act(() => void featureFlagService.setRuntimeOverride('enableDeveloperPortal', true));
  fireEvent.click(entry()!);
  await screen.findByText(/^No bots installed/);
  fireEvent.click(screen.getByRole('button', { name: 'Webhooks' }));
  await screen.findByText('Build news');
  view.unmount();

  // The flag is still on here, so it is the missing permission alone that hides the row from Ben.
  open(smallPeople.ben.id);
  expect(entry()).toBeNull();
});
