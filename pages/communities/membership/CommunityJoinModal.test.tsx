import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { communities, community_members } from '#local/backend/modules/communities/communities.ts';
import { community_member_restrictions } from '#local/backend/modules/communities/memberRestrictions.ts';
import { community_rules } from '#local/backend/modules/communities/settings.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { communityDiscoveryService } from '../listing/communityDiscoveryService.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunityJoinModal } from './CommunityJoinModal.tsx';

const world = openSmallWorld({ signedIn: 'cem' });
const { id: user_id } = smallPeople.cem;
const community_id = small.community;

test('rules that change while somebody reads them are read again before they hold', async () => {
  const isInside = () => world.db(community_members).has({ community_id, user_id });
  const publish = (rules_version: string, body: string) => {
    world.db(communities).update({ id: community_id }, { rules_enabled: true, rules_version });
    world.db(community_rules).delete({ community_id });
    world.db(community_rules).insert({ community_id, title: 'Be kind', body, position: 0, required: true });
  };
  publish('1', 'To everybody.');
  const onClose = vi.fn();
  renderInShell(<CommunityJoinModal communityId={community_id} onClose={onClose} />, [], user_id);
  const findAccept = () => screen.findByRole<HTMLInputElement>('checkbox', { name: 'I accept these rules.' });
  const join = () => fireEvent.click(screen.getByRole('button', { name: 'Join community' }));
  fireEvent.click(await findAccept());
  publish('2', 'To everybody, always.');
  join();
  await screen.findByText('To everybody, always.');
  screen.getByText(/The rules have just changed/);
  expect((await findAccept()).checked).toBe(false);
  expect(isInside()).toBe(false);
  fireEvent.click(await findAccept());
  join();
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(isInside()).toBe(true);
});

test('where nobody answers requests after all, people can accept the rules and join', async () => {
  world.db(community_members).delete({ community_id, user_id });
  world.db(communities).update({ id: community_id }, { discovery_join_policy: 'request' });
  vi.spyOn(communityDiscoveryService, 'joinFromSearch').mockResolvedValueOnce(failure('RULES_ACCEPTANCE_REQUIRED'));
  renderInShell(<CommunityJoinModal communityId={community_id} onClose={vi.fn()} />, [], user_id);
  fireEvent.click(await screen.findByRole('button', { name: 'Ask to join' }));
  await screen.findByRole('checkbox', { name: 'I accept these rules.' });
  screen.getByRole('button', { name: 'Join community' });
  world.db(communities).update({ id: community_id }, { discovery_join_policy: 'open' });
});

test('whoever has looked around reads where members arrive there', async () => {
  const { shell } = renderInShell(<CommunityJoinModal communityId={community_id} onClose={vi.fn()} />, [], user_id);
  await screen.findByText('Opens at Welcome or General');
  act(() => shell.use(communityStore).addCommunity(sampleCommunity({ id: community_id })));
  screen.getByText('Opens at #welcome');
});

test('who is banned reads why in place of joining, and finds the way to their objection', async () => {
  const ban = { community_id, user_id, record_type: 'ban', reason: 'Sings at night' } as const;
  world.db(community_member_restrictions).insert({ ...ban, actor_id: smallPeople.ada.id });
  const { shell } = renderInShell(<CommunityJoinModal communityId={community_id} onClose={vi.fn()} />, [], user_id);
  await screen.findByText('You were banned: Sings at night');
  expect(screen.queryByRole('button', { name: 'Join community' })).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Decisions about you' }));
  expect(shell.overlays.getSnapshot()).toMatchObject({ settingsFocus: 'legal-cases' });
});
