import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { communityMembersService } from '#people/members/communityMembersService.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { createCommunityReader } from '../community/communityReader.ts';
import { type CommunityRoster, communityReader, communityRoster } from './communityServices.ts';
import { communityStore } from './communityStore.ts';

const world = openSmallWorld({ signedIn: 'ben' });

beforeEach(() => {
  vi.stubGlobal('location', { search: '' });
});
afterEach(() => void vi.unstubAllGlobals());

test('a visitor who joins is among the members at once', async () => {
  const { cem, ben } = smallPeople;
  const follow = vi.fn<CommunityRoster['follow']>(() => () => {});
  const listMembers = vi.fn(communityMembersService.listMembers);
  const reader = createCommunityReader({ ...sampleBackend(world.ben), userId: ben.id });
  const provides = [provide(communityReader, reader), provide(communityRoster, { follow, listMembers })];
  const features = [{ name: 'communities', keeps: [communityStore], provides }];
  const shell = createShell({ userId: ben.id, features, report: vi.fn() });
  shell.start();
  const communities = shell.use(communityStore);
  const isIn = (userId: string) => communities.find(small.community)?.members.some(one => one.userId === userId);
  communities.openCommunity(small.community);
  await vi.waitFor(() => expect(isIn(smallPeople.ada.id)).toBe(true));
  await vi.waitFor(() => expect(world.joinedTopics().join()).toContain('community:member-roles'));

  follow.mock.lastCall![1].onPresent([cem.id]);
  await vi.waitFor(() => expect(listMembers).toHaveBeenCalledWith(small.community, [cem.id]));
  await call(world.cem, 'join_public_community', { target_community_id: small.community });
  await vi.waitFor(() => expect(isIn(cem.id)).toBe(true));
  await shell.stop();
});
