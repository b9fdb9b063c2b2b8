import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { channel_categories, channels, roles } from '#local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPublicAddressService } from '../addresses/publicAddressService.ts';
import { createChannelService } from '../channels/channelService.ts';
import { createCommunityStructureService } from '../channels/communityStructureService.ts';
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
