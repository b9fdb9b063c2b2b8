import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createCommunityMembersService } from '#people/members/communityMembersService.ts';
import { createMemberManagementService } from './memberManagementService.ts';

const world = openSmallWorld();

const { ada, ben, dora } = smallPeople;
const communityId = small.community;
const restrict = (by: 'ada' | 'ben' | 'dora') => createMemberManagementService(sampleBackend(world[by]));
const join = () =>
  call(world.ben, 'join_public_community', { target_community_id: communityId, accepted_rules_version: null });
const write = () =>
  call(world.ben, 'send_text_message_idempotent', {
    target_community_id: communityId,
    target_channel_id: small.general,
    message_body: 'Hello',
    target_reply_to_message_id: null,
  });

test('a time-out ends by itself or early, a ban only when it is lifted', async () => {
  const { moderateMember, listModerationStates } = restrict('ada');
  const about = { communityId, userId: ben.id, reason: ' loud ' };
  expect(await moderateMember({ ...about, action: 'timeout', minutes: 15 })).toMatchObject({ ok: true });
  expect(await write()).toBe('MESSAGE_SEND_FORBIDDEN');
  const [notice] = world.db(notifications).where({ recipient_id: ben.id });
  // The reason is for those who moderate.
  expect(notice).toMatchObject({ preview: '', safe_metadata: { until: expect.any(String) } });
  expect(await listModerationStates(communityId)).toMatchObject({
    data: [{ type: 'timeout', userId: ben.id, displayName: 'Ben', reason: 'loud' }],
  });
  await moderateMember({ ...about, action: 'timeout', minutes: 60 });
  // The earlier end no longer holds.
  expect(world.db(notifications).where({ recipient_id: ben.id, deleted_at: null })).toHaveLength(1);
  await moderateMember({ ...about, action: 'untimeout' });
  expect(await write()).not.toBe('MESSAGE_SEND_FORBIDDEN');

  await moderateMember({ ...about, action: 'ban' });
  expect(await join()).toBe('MEMBER_BANNED');
  await moderateMember({ ...about, action: 'unban' });
  expect(await join()).toMatchObject([{ join_status: 'joined' }]);
  expect(await listModerationStates(communityId)).toEqual({ ok: true, data: [] });
});

test.each([
  ['ben', dora.id],
  ['dora', ada.id],
  ['ada', ada.id],
] as const)('%s can’t remove whoever stands as high', async (by, userId) => {
  const answer = await restrict(by).moderateMember({ communityId, userId, action: 'kick', reason: 'why not' });
  expect(answer).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
});

test('a rank that is too low is the same refusal under its longer name', async () => {
  const error = { message: 'COMMUNITY_ROLE_HIERARCHY_DENIED' };
  const backend = sampleBackend({ rpc: async () => ({ data: null, error, status: 403 }) } as never);
  const kick = { communityId, userId: ada.id, action: 'kick', reason: 'why not' } as const;
  const answer = await createMemberManagementService(backend).moderateMember(kick);
  expect(answer).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
});

test('whoever was removed is no longer among the members that were read a moment ago', async () => {
  const backend = sampleBackend(world.ada);
  const { listMembers } = createCommunityMembersService(backend);
  const isListed = async () => {
    const answer = await listMembers(communityId);
    return answer.ok && answer.data.some(({ userId }) => userId === ben.id);
  };
  expect(await isListed()).toBe(true);
  const removal = { communityId, userId: ben.id, action: 'kick', reason: 'why not' } as const;
  await createMemberManagementService(backend).moderateMember(removal);
  expect(await isListed()).toBe(false);
});
