import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { communityReader } from '../joined/communityServices.ts';
import { communityStore } from '../joined/communityStore.ts';
import { listWorkspaceChannels } from '../joined/workspaceChannels.ts';
import { createCommunityReader } from './communityReader.ts';

const world = openSmallWorld();

beforeEach(() => {
  vi.stubGlobal('location', { search: '' });
});
afterEach(() => void vi.unstubAllGlobals());

function open(name: 'ben' | 'cem') {
  const { id: userId } = smallPeople[name];
  const reader = createCommunityReader({ ...sampleBackend(world[name]), userId });
  const shell = createShell({
    userId,
    features: [{ name: 'communities', keeps: [communityStore], provides: [provide(communityReader, reader)] }],
    report: vi.fn(),
  });
  shell.start();
  return { shell, communities: shell.use(communityStore) };
}

test('the shell shows a person their communities, and what others change in one, open or not', async () => {
  const { shell, communities } = open('ben');
  const channelNames = () => {
    const community = communities.find(small.community);
    return community && listWorkspaceChannels(community).map(channel => channel.name);
  };
  await vi.waitFor(() => expect(channelNames()).toEqual(['general', 'news']));

  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(2));
  // Of a deleted channel the backend tells only the id.
  await call(world.ada, 'delete_managed_channel', { target_channel_id: small.news, confirmation_name: null });
  await vi.waitFor(() => expect(channelNames()).toEqual(['general']));
  world.db(channels).insert({ community_id: small.community, name: 'ladders', position: 3 });
  await vi.waitFor(() => expect(channelNames()).toEqual(['general', 'ladders']));

  // Nobody is told of what is closed to them.
  world.db(channels).update({ name: 'ladders' }, { is_private: true });
  const asked = world.countRequests('GET /rest/v1/roles');
  communities.openCommunity(small.community);
  await vi.waitFor(() => expect(channelNames()).toEqual(['general']));
  expect(world.countRequests('GET /rest/v1/roles')).toBe(asked + 1);
  await shell.stop();
});

test('however many communities somebody is in, their channels are asked for once, and no more when one opens', async () => {
  for (const name of ['North', 'East', 'South', 'West', 'Up', 'Down']) {
    foundCommunity(world.db, { owner_id: smallPeople.cem.id, name });
  }
  const countReadings = () => world.countRequests('GET /rest/v1/roles');
  const before = countReadings();
  const { shell, communities } = open('cem');
  const isReady = () => communities.getSnapshot().filter(({ structureStatus }) => structureStatus === 'ready').length;
  await vi.waitFor(() => expect(isReady()).toBe(6));
  const [{ id } = { id: '' }] = communities.getSnapshot();
  const looks = world.countRequests('GET /rest/v1/channel_categories');
  communities.openCommunity(id);
  await vi.waitFor(() => expect(world.countRequests('GET /rest/v1/channel_categories')).toBe(looks + 1));
  await shell.stop();
  expect(countReadings()).toBe(before + 1);
});
