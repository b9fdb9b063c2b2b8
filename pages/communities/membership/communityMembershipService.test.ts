import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { communities } from '../../../local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, type smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { createCommunityMembershipService } from './communityMembershipService.ts';

const world = openSmallWorld({ each: true });
const open = (name: keyof typeof smallPeople) => createCommunityMembershipService(sampleBackend(world[name]));

test('people read the rules, accept them, join once and leave again; owners stay', async () => {
  const cem = open('cem');
  expect(await cem.readEntrance(small.community)).toMatchObject({ ok: true, data: { rulesVersion: null } });
  world.db(communities).update({ id: small.community }, { rules_enabled: true, rules_version: '3' });
  expect(await cem.readEntrance(small.community)).toMatchObject({ data: { name: 'Small world', rulesVersion: '3' } });
  expect(await cem.joinCommunity(small.community)).toMatchObject({ error: { code: 'RULES_ACCEPTANCE_REQUIRED' } });
  expect(await cem.joinCommunity(small.community, '3')).toEqual({ ok: true, data: 'joined' });
  expect(await cem.joinCommunity(small.community, '3')).toEqual({ ok: true, data: 'already_member' });
  expect(await cem.leaveCommunity(small.community)).toMatchObject({ ok: true });
  expect(await open('ada').leaveCommunity(small.community)).toMatchObject({ error: { code: 'LEAVE_NOT_ALLOWED' } });
  world.db(communities).update({ id: small.community }, { visibility: 'private' });
  expect(await cem.joinCommunity(small.community, '3')).toMatchObject({ error: { code: 'JOIN_NOT_ALLOWED' } });
});
