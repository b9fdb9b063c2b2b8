import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { defaultCommunityTypeSettings } from '#communities/records/communityTypeSettings.ts';
import { createFirstRoles } from '#communities/rules/firstRoles.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { channelListFoot } from '#communities/sidebar/channelListFoot.ts';
import { lookAgain } from '#core/loading/lookAgain.ts';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { radio_listeners } from '#local/backend/modules/audio/listening.ts';
import { admit, foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { addMissingSections, community_structure_sections } from '#local/backend/modules/communities/sections.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { openBroadcast } from './parts/radioPlace.ts';
import { RadioCommunityShell } from './RadioCommunityShell.tsx';

const world = openSmallWorld({ signedIn: 'ben' });

/** Ada owns the station, Alan is a host, Linus listens, Mary is no member. */
async function visit(userId: string, changes: object, features: readonly Feature[] = []): Promise<void> {
  const station = sampleCommunity({
    id: crypto.randomUUID(),
    kind: 'radio',
    roles: createFirstRoles('sky', 'radio'),
    members: [sampleMember('ada', 'owner'), sampleMember('alan', 'radio-host'), sampleMember('linus')],
    typeSettings: { ...defaultCommunityTypeSettings('radio'), ...changes },
  });
  const { shell } = renderInShell(<RadioCommunityShell />, features, userId);
  act(() => {
    shell.use(communityStore).addCommunity(station);
    shell.use(communityStore).selection.switchCommunity(station.id);
  });
  await screen.findByText('No live broadcast');
}

test.each([
  ['mary', 'public', true],
  ['mary', 'members', false],
  ['linus', 'members', true],
])('%s finds a schedule for %s: %s', async (userId, scheduleVisibility, isShown) => {
  await visit(userId, { scheduleVisibility });
  expect(screen.queryByRole('button', { name: 'Schedule' }) !== null).toBe(isShown);
});

test.each([
  ['alan', 'host', true],
  ['alan', 'owner', false],
  ['ada', 'owner', true],
  ['linus', 'host', false],
])('%s plans broadcasts where that is for every %s: %s', async (userId, defaultHostRole, isOffered) => {
  await visit(userId, { defaultHostRole });
  expect(screen.queryByRole('button', { name: 'New broadcast' }) !== null).toBe(isOffered);
});

test('what somebody has going on stands below the destinations, and not beside a station as well', async () => {
  const call = { name: 'call', load: async () => () => <button type="button">End call</button> };
  await visit('linus', {}, [{ name: 'calls', adds: [add(channelListFoot, 10, call)] }]);
  expect(screen.queryByRole('button', { name: 'End call' })).toBeNull();
});

test('whoever joins a station finds what only its members see, until it is closed to them', async () => {
  const { ada, ben } = smallPeople;
  const { id } = foundCommunity(world.db, { kind: 'radio', owner_id: ada.id, name: 'Kettle radio' });
  addMissingSections(world.db, id);
  const { shell } = renderInShell(<RadioCommunityShell />, [], ben.id);
  const communities = shell.use(communityStore);
  const roles = createFirstRoles('sky', 'radio');
  act(() => {
    communities.addCommunity(sampleCommunity({ id, kind: 'radio', roles, structureStatus: 'ready' }));
    communities.selection.switchCommunity(id);
  });
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Hosts' })).toBeNull());
  admit(world.db, id, ben.id);
  act(() => communities.patchCommunity(id, { members: [sampleMember(ben.id)] }));
  await screen.findByRole('button', { name: 'Hosts' });
  const hosts = { community_id: id, section_type: 'radio_hosts' };
  world.db(community_structure_sections).update(hosts, { visibility: 'managers' });
  fireEvent(document, new Event('visibilitychange'));
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Hosts' })).toBeNull());
});

test('whom the hosts have muted is offered no reactions', async () => {
  const { ada, ben } = smallPeople;
  const { id } = foundCommunity(world.db, { kind: 'radio', owner_id: ada.id, name: 'Whistle radio' });
  admit(world.db, id, ben.id);
  const plan = { community_id: id, host_user_id: ada.id, title: 'Whistles', starts_at: new Date().toISOString() };
  const { id: radio_session_id } = world.db(radio_sessions).insert({ ...plan, status: 'live' });
  const listener = { radio_session_id, user_id: ben.id };
  world.db(radio_listeners).insert(listener);
  const { shell } = renderInShell(<RadioCommunityShell />, [], ben.id);
  const communities = shell.use(communityStore);
  const roles = createFirstRoles('sky', 'radio');
  act(() => {
    communities.addCommunity(sampleCommunity({ id, kind: 'radio', roles, members: [sampleMember(ben.id)] }));
    communities.memory.remember('radioSession', id, radio_session_id);
    communities.selection.switchCommunity(id);
  });
  await screen.findByRole('button', { name: 'React with 👍' });
  world.db(radio_listeners).update(listener, { muted: true });
  await waitFor(() => expect(screen.queryByRole('button', { name: 'React with 👍' })).toBeNull());
});

test('a broadcast opens though the station has had more since than its list holds, and one that is gone says so once', async () => {
  const { ada, ben } = smallPeople;
  const { id } = foundCommunity(world.db, { kind: 'radio', owner_id: ada.id, name: 'Valve radio' });
  admit(world.db, id, ben.id);
  const [first] = Array.from({ length: 201 }, (_, day) =>
    world.db(radio_sessions).insert({
      community_id: id,
      host_user_id: ada.id,
      title: `Valves ${day}`,
      status: 'ended',
      starts_at: new Date(Date.UTC(2026, 0, day)).toISOString(),
    }),
  );
  const { shell, unmount } = renderInShell(<RadioCommunityShell />, [], ben.id);
  const communities = shell.use(communityStore);
  const roles = createFirstRoles('sky', 'radio');
  act(() => {
    communities.addCommunity(sampleCommunity({ id, kind: 'radio', roles, members: [sampleMember(ben.id)] }));
    communities.memory.remember('radioSession', id, first!.id);
    communities.selection.switchCommunity(id);
  });
  await screen.findByRole('heading', { name: 'Valves 0' });
  // All that was left of a link.
  await act(() => openBroadcast(shell, { communityId: id, id: first!.id.slice(0, 20) }));
  await screen.findByText('This broadcast is gone');
  unmount();
  expect(communities.memory.recall('radioSession', id)).toBeUndefined();
});

test('whoever was told that a broadcast is gone stays with it when it is there after all', async () => {
  const { ada, ben } = smallPeople;
  const { id } = foundCommunity(world.db, { kind: 'radio', owner_id: ada.id, name: 'Steam radio' });
  admit(world.db, id, ben.id);
  const { shell } = renderInShell(<RadioCommunityShell />, [], ben.id);
  const communities = shell.use(communityStore);
  const roles = createFirstRoles('sky', 'radio');
  const broadcastId = crypto.randomUUID();
  act(() => {
    communities.addCommunity(sampleCommunity({ id, kind: 'radio', roles, members: [sampleMember(ben.id)] }));
    communities.memory.remember('radioSession', id, broadcastId);
    communities.selection.switchCommunity(id);
  });
  await screen.findByText('This broadcast is gone');
  const plan = { community_id: id, host_user_id: ada.id, title: 'Valves', starts_at: new Date().toISOString() };
  world.db(radio_sessions).insert({ ...plan, id: broadcastId, status: 'ended' });
  act(() => lookAgain.tell());
  await screen.findByRole('heading', { name: 'Valves' });
  expect(communities.memory.recall('radioSession', id)).toBe(broadcastId);
});
