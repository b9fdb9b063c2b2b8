import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communities } from '../../../local/backend/modules/communities/communities.ts';
import { community_member_restrictions } from '../../../local/backend/modules/communities/memberRestrictions.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { openPublicAddress } from '../opening/openPublicAddress.ts';
import { feature as membership } from './membership.feature.ts';

const world = openSmallWorld({ signedIn: 'cem', each: true });
const { id } = smallPeople.cem;

test('whoever is banned finds the reason where others join', async () => {
  const ban = { community_id: small.community, user_id: id, record_type: 'ban' } as const;
  world.db(community_member_restrictions).insert({ ...ban, reason: 'Sings at night', actor_id: smallPeople.ada.id });
  const { shell } = renderInShell(<DialogLayer />, [membership], id);
  await openPublicAddress(shell, { communitySlug: 'small-world' });
  await screen.findByRole('button', { name: 'Reason for the ban' });
  expect(screen.queryByRole('button', { name: 'Join community' })).toBeNull();
  shell.stop();
});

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
