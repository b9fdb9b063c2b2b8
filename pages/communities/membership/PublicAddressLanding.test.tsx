import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { community_member_restrictions } from '#local/backend/modules/communities/memberRestrictions.ts';
import { community_rules } from '#local/backend/modules/communities/settings.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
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

test.each([
  ['the rules', ['Be kind']],
  ['nothing more', []],
])('whoever asks to join reads %s before, and then that their request is on its way', async (_, rules) => {
  for (const title of rules) {
    world
      .db(community_rules)
      .insert({ community_id: small.community, title, body: title, position: 0, required: true });
  }
  world
    .db(communities)
    .update({ id: small.community }, { discovery_join_policy: 'request', rules_enabled: rules.length > 0 });
  const { shell } = renderInShell(<DialogLayer />, [membership], id);
  await openPublicAddress(shell, { communitySlug: 'small-world' });
  fireEvent.click(await screen.findByRole('button', { name: 'Ask to join' }));
  for (const rule of rules) {
    const form = await screen.findByRole('dialog', { name: 'Join Small world' });
    await within(form).findAllByText(rule);
    fireEvent.click(within(form).getByRole('button', { name: 'Ask to join' }));
  }
  const landing = await screen.findByRole('dialog', { name: 'Small world' });
  await within(landing).findByText(/Your request is on its way/);
  expect(within(landing).queryByRole('button', { name: 'Ask to join' })).toBeNull();
  shell.stop();
});
