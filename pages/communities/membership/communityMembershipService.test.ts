import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { unchecked_accounts } from '#local/backend/modules/account/eligibility.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { community_member_restrictions } from '#local/backend/modules/communities/memberRestrictions.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createCommunityInviteService } from '../invitations/communityInviteService.ts';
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
  expect(await cem.leaveCommunity(small.community)).toMatchObject({ ok: true });
  expect(await open('ada').leaveCommunity(small.community)).toMatchObject({ error: { code: 'LEAVE_NOT_ALLOWED' } });
  world.db(communities).update({ id: small.community }, { visibility: 'private' });
  expect(await cem.joinCommunity(small.community, '3')).toMatchObject({ error: { code: 'JOIN_NOT_ALLOWED' } });
});

const user_id = smallPeople.cem.id;
const ban = { community_id: small.community, user_id, record_type: 'ban', reason: 'loud' } as const;
const limits = {
  'age isn’t checked': () => world.db(unchecked_accounts).insert({ user_id }),
  'return isn’t wanted': () => world.db(community_member_restrictions).insert({ ...ban, actor_id: smallPeople.ada.id }),
};
test.each([
  ['age isn’t checked', 'REGIONAL_SAFETY_DENIED', 'REGIONAL_SAFETY_DENIED'],
  ['return isn’t wanted', 'JOIN_BANNED', 'INVITE_BANNED'],
] as const)('somebody whose %s can’t join: %s', async (limit, joinCode, inviteCode) => {
  limits[limit]();
  const invites = (name: 'ada' | 'cem') => createCommunityInviteService(sampleBackend(world[name]));
  const wishes = { communityId: small.community, maxUses: 1, days: 1, label: '' };
  const { code } = dataOf(await invites('ada').createInvite(wishes));
  const shown = dataOf(await invites('cem').previewInvite(code));
  expect(await open('cem').joinCommunity(small.community)).toMatchObject({ error: { code: joinCode } });
  expect(await invites('cem').acceptInvite(code, shown, user_id)).toMatchObject({ error: { code: inviteCode } });
  expect(await invites('cem').previewInvite(code)).toMatchObject({ ok: true });
});
