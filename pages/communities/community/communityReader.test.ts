import { afterEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { channels } from '../../../local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { call } from '../../../local/backend/world/startSmallWorld.ts';
import { communityReader } from '../joined/communityServices.ts';
import { communityStore } from '../joined/communityStore.ts';
import { listWorkspaceChannels } from '../joined/workspaceChannels.ts';
import { createCommunityReader } from './communityReader.ts';

const world = openSmallWorld();

afterEach(() => void vi.unstubAllGlobals());

test('the shell shows a person their communities, and what others change in one, open or not', async () => {
  vi.stubGlobal('location', { search: '' });
  const reader = createCommunityReader({ ...sampleBackend(world.ben), userId: smallPeople.ben.id });
  const shell = createShell({
    userId: smallPeople.ben.id,
    features: [{ name: 'communities', keeps: [communityStore], provides: [provide(communityReader, reader)] }],
    report: vi.fn(),
  });
  const channelNames = () => {
    const community = shell.use(communityStore).find(small.community);
    return community && listWorkspaceChannels(community).map(channel => channel.name);
  };
  shell.start();
  await vi.waitFor(() => expect(channelNames()).toEqual(['general', 'news']));

  const leave = shell.use(communityStore).openCommunity(small.community);
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(1));
  // Of a deleted channel the backend tells only the id.
  await call(world.ada, 'delete_managed_channel', { target_channel_id: small.news, confirmation_name: null });
  await vi.waitFor(() => expect(channelNames()).toEqual(['general']), 5_000);
  leave();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));

  world.db(channels).insert({ community_id: small.community, name: 'ladders', position: 3 });
  shell.use(communityStore).openCommunity(small.community);
  await vi.waitFor(() => expect(channelNames()).toEqual(['general', 'ladders']), 5_000);
  await shell.stop();
});
