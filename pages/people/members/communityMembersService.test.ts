import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { community_member_roles, community_members, roles } from '#local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createCommunityMembersService } from './communityMembersService.ts';

const world = openSmallWorld();

test('members come with names and all their roles, and without names rather than not at all', async () => {
  const { db } = world;
  const { id: member_id } = db(community_members).find({ community_id: small.community, user_id: smallPeople.ben.id })!;
  const admin = db(roles).find({ community_id: small.community, system_key: 'admin' })!;
  db(community_member_roles).upsert({ community_id: small.community, member_id, role_id: admin.id });
  const backend = sampleBackend(world.ben);
  const { listMembers } = createCommunityMembersService(backend);
  const read = async () => {
    const answer = await listMembers(small.community);
    return answer.ok ? answer.data : answer.error.code;
  };
  const held = db(community_member_roles)
    .where({ member_id })
    .map(row => row.role_id)
    .sort();
  expect(await read()).toMatchObject([
    { displayName: 'Ada', status: 'offline' },
    { displayName: 'Ben', username: 'ben', roleIds: held },
    { displayName: 'Dora' },
  ]);

  const some = await listMembers(small.community, [smallPeople.ben.id, smallPeople.cem.id]);
  expect(some.ok && some.data).toMatchObject([{ displayName: 'Ben', roleIds: held }]);

  backend.requests.invalidatePrefix('community-members:');
  const mend = world.trouble.refuse('GET /rest/v1/profiles', 400);
  expect(await read()).toMatchObject(Array(3).fill({ displayName: null, status: null }));
  mend();
  backend.requests.invalidatePrefix('community-members:');
  world.trouble.refuse('GET /rest/v1/community_members', 400);
  expect(await read()).toBe('MEMBERS_LIST_FAILED');
});
