import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communities } from '../../../local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { openPublicAddress } from '../opening/openPublicAddress.ts';
import { feature as membership } from './membership.feature.ts';

const world = openSmallWorld({ signedIn: 'cem' });
const { id } = smallPeople.cem;

test('whoever has asked to join reads that their request is on its way', async () => {
  world.db(communities).update({ id: small.community }, { discovery_join_policy: 'request' });
  const { shell } = renderInShell(<DialogLayer />, [membership], id);
  await openPublicAddress(shell, { communitySlug: 'small-world' });
  fireEvent.click(await screen.findByRole('button', { name: 'Ask to join' }));
  const form = await screen.findByRole('dialog', { name: 'Join Small world' });
  fireEvent.click(await within(form).findByRole('button', { name: 'Ask to join' }));

  const landing = await screen.findByRole('dialog', { name: 'Small world' });
  await within(landing).findByText(/Your request is on its way/);
  expect(within(landing).queryByRole('button', { name: 'Ask to join' })).toBeNull();
  shell.stop();
});
