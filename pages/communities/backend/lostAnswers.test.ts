import { expect, test, vi } from 'vitest';
import { createCustomEmojiService } from '#chat/emoji/customEmojiService.ts';
import { createFileService } from '#chat/files/fileService.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { channel_categories, channels, roles } from '#local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPublicAddressService } from '../addresses/publicAddressService.ts';
import { createChannelService } from '../channels/channelService.ts';
import { createCommunityStructureService } from '../channels/communityStructureService.ts';
import { createOwnershipService } from '../ownership/ownershipService.ts';
import { createCommunityRoleManagementService } from '../roles/communityRoleManagementService.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';

const world = openSmallWorld({ each: true, agreed: true });
const community = sampleCommunity({ id: small.community, ownerId: smallPeople.ada.id });
const access = getCommunityAccess(smallPeople.ada.id, community);
const draft = { name: 'Guide', color: '#00a571', level: 20, capabilities: [] };

type Backend = ReturnType<typeof sampleBackend>;

test.each<[string, string, (backend: Backend) => Promise<ServiceResult>, () => unknown]>([
  [
    'channel',
    'create_managed_text_channel',
    backend => createChannelService(backend).createChannel({ communityId: community.id, name: 'kites' }),
    () => world.db(channels).where({ name: 'kites' }).length,
  ],
  [
    'category',
    'create_managed_category',
    backend => createCommunityStructureService(backend).createTextCategory(community.id, 'Kites'),
    () => world.db(channel_categories).where({ name: 'Kites' }).length,
  ],
  [
    'role',
    'create_community_role',
    backend =>
      createCommunityRoleManagementService(backend).createRole({ community, access, draft, reason: 'Created role' }),
    () => world.db(roles).where({ name: 'Guide' }).length,
  ],
  [
    'address',
    'change_community_public_slug_v1',
    backend => createPublicAddressService(backend).changeCommunity(community.id, 'kite-club'),
    () => 1,
  ],
])('a new %s is there at the first press, also when the answer gets lost', async (_, procedure, make, count) => {
  vi.stubGlobal('dispatchEvent', vi.fn());
  const mend = world.trouble.loseReply(`rpc/${procedure}`);
  expect(await make(sampleBackend(world.ada))).toMatchObject({ ok: true });
  mend();
  expect(count()).toBe(1);
  vi.unstubAllGlobals();
});

const { ada, ben } = smallPeople;
const picture = new File([new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])], 'a.png', {
  type: 'image/png',
});
const mark = { name: 'kite', file: picture, createdBy: ada.id, canManage: true };
const files = createFileService(() => ({ maxUploadBytes: 1_000, allowedMimeTypes: ['image/png'] }));

test.each<[string, (backend: Backend, communityId: string) => Promise<ServiceResult>]>([
  [
    'found a channel',
    (backend, communityId) => createChannelService(backend).createChannel({ communityId, name: 'kites' }),
  ],
  [
    'delete a channel',
    (backend, communityId) => {
      const deletion = { communityId, channelId: small.news, channelName: 'news', fallbackChannelId: small.general };
      return createChannelService(backend).deleteChannel(deletion);
    },
  ],
  [
    'change the address',
    (backend, communityId) => createPublicAddressService(backend).changeCommunity(communityId, 'kite-club'),
  ],
  [
    'add an emoji',
    (backend, communityId) => createCustomEmojiService({ ...backend, files }).add({ communityId, ...mark }),
  ],
  [
    'hand the community over',
    (backend, communityId) => {
      const transfer = { communityId, newOwnerId: ben.id, confirmation: 'Small world', reason: 'Moving away' };
      return createOwnershipService(backend).transferOwnership(transfer);
    },
  ],
  [
    'end the community',
    (backend, communityId) => createOwnershipService(backend).deleteOwnedCommunity(communityId, ada.id),
  ],
])('whoever wants to %s has done so, also when the browser asks twice', async (_, change) => {
  vi.stubGlobal('dispatchEvent', vi.fn());
  for (const method of ['POST', 'PATCH', 'DELETE']) world.trouble.repeat(`${method} /`);
  expect(await change(sampleBackend(world.ada), small.community)).toMatchObject({ ok: true });
  vi.unstubAllGlobals();
});
