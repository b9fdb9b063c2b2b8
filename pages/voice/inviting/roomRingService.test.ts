import { beforeEach, expect, test, vi } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import {
  channels,
  community_permission_overrides,
  roles,
} from '../../../local/backend/modules/communities/communities.ts';
import { group_conversations } from '../../../local/backend/modules/direct/groups.ts';
import { notifications } from '../../../local/backend/modules/notifications/notifications.ts';
import { user_blocks } from '../../../local/backend/modules/people/relations.ts';
import { group_call_members, group_calls } from '../../../local/backend/modules/voice/groupCalls.ts';
import { room_rings } from '../../../local/backend/modules/voice/roomRings.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { createRoomRingService } from './roomRingService.ts';

const world = openSmallWorld({ each: true });
const { ada, ben, cem, dora } = smallPeople;
const ringsOf = (who: 'ada' | 'ben' | 'dora') => createRoomRingService({ getClient: () => world[who] });
let hall = '';

beforeEach(() => {
  hall = world.db(channels).insert({ community_id: small.community, name: 'hall', type: 'voice', position: 9 }).id;
});

test('whoever is rung reads who asks them where, and their answer is final', async () => {
  const [{ inviteId } = { inviteId: '' }] = dataOf(await ringsOf('ada').ring(hall, ben.id));
  expect(dataOf(await ringsOf('ben').list())).toMatchObject([
    { status: 'ringing', caller: { id: ada.id, name: 'Ada' }, room: { channelId: hall, channelName: 'hall' } },
  ]);
  expect(dataOf(await ringsOf('dora').list())).toEqual([]);
  expect(await ringsOf('dora').answer(inviteId, 'accepted')).toMatchObject({ error: { code: 'ROOM_RING_OVER' } });
  expect(await ringsOf('dora').ring(hall, ben.id)).toMatchObject({ error: { code: 'DM_CALL_BUSY' } });

  expect(dataOf(await ringsOf('ben').answer(inviteId, 'accepted'))).toMatchObject([{ status: 'accepted' }]);
  expect(dataOf(await ringsOf('ada').cancel(inviteId))).toMatchObject([{ status: 'accepted' }]);
  expect(dataOf(await ringsOf('dora').ring(hall, ben.id))).toMatchObject([{ target: { id: ben.id } }]);
});

test('somebody in a call can be asked along, and so can the next', async () => {
  const group_id = world.db(group_conversations).insert({ name: 'Us' }).id;
  const { id: call_id } = world.db(group_calls).insert({ group_id, started_by: ada.id, mode: 'voice' });
  for (const { id: user_id } of [ada, ben, dora]) {
    world.db(group_call_members).insert({ call_id, user_id, state: 'inside' });
  }
  expect(await ringsOf('ada').ring(hall, ben.id)).toMatchObject({ ok: true });
  expect(await ringsOf('ada').ring(hall, dora.id)).toMatchObject({ ok: true });
  expect(dataOf(await ringsOf('ben').list())).toMatchObject([{ status: 'ringing', caller: { id: ada.id } }]);
});

test('who is blocked or may not enter the room neither rings nor is rung', async () => {
  const denied = { error: { code: 'ROOM_RING_DENIED' } };
  expect(await ringsOf('ada').ring(hall, cem.id)).toMatchObject(denied);
  world.db(user_blocks).insert({ blocker_id: dora.id, blocked_id: ada.id });
  expect(await ringsOf('ada').ring(hall, dora.id)).toMatchObject(denied);
  expect(await ringsOf('dora').ring(hall, ada.id)).toMatchObject(denied);

  const { id: role_id } = world.db(roles).find({ community_id: small.community, system_key: 'member' })!;
  world.db(community_permission_overrides).insert({
    community_id: small.community,
    scope_id: hall,
    role_id,
    permission_key: 'joinVoice',
    effect: 'deny',
  });
  expect(await ringsOf('ada').ring(hall, ben.id)).toMatchObject(denied);
  expect(await ringsOf('ben').ring(hall, ada.id)).toMatchObject(denied);
});

test('nobody rings for ever', async () => {
  const { id } = world.db(room_rings).insert({
    channel_id: hall,
    created_by: ada.id,
    invitee_id: ben.id,
    expires_at: new Date(Date.now() - 1).toISOString(),
  });
  await vi.waitFor(() => expect(world.db(room_rings).get(id)?.status).toBe('timeout'));
  expect(world.db(notifications).find({ recipient_id: ben.id })).toMatchObject({ title: 'Ada', channel_id: hall });
});
