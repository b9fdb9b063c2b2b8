import { expect, test } from 'vitest';
import { createChannelUnreadService } from '#communities/joined/channelUnreadService.ts';
import { createCountSinceRead } from '#communities/unread/countSinceRead.ts';
import { createDeviceReadPositions } from '#communities/unread/deviceReadPositions.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createChannelReadPosition } from './channelReadPosition.ts';

const world = openSmallWorld();

const channelId = small.general;
const device = createDeviceStorage();
const positions = createDeviceReadPositions('ben', device);

async function say(message_body: string) {
  const place = { target_community_id: small.community, target_channel_id: channelId };
  const [message] = (await call(world.ada, 'send_text_message_idempotent', { ...place, message_body })) as {
    id: string;
    sequence: number;
  }[];
  return { channelId, messageId: message!.id, sequence: message!.sequence };
}

test('what was read stays read, told as rarely as possible', async () => {
  const { markRead } = createChannelReadPosition({ ...sampleBackend(world.ben), hasEnded: () => false, positions });
  const said = [await say('One'), await say('Two'), await say('Three')];
  await Promise.all(said.map(markRead));
  const unread = await call(world.ben, 'get_my_community_unread_state', { target_community_id: small.community });
  expect(unread).toContainEqual(expect.objectContaining({ channel_id: channelId, unread_count: 0 }));
  expect(world.countRequests('rpc/mark_channel_read_v1')).toBe(2);
});

test('a backend that does not keep it is asked once, and the device counts what came later', async () => {
  const before = world.countRequests('rpc/mark_channel_read_v1');
  world.trouble.refuse('rpc/mark_channel_read_v1', 404, { code: 'PGRST202', message: '' });
  const { markRead } = createChannelReadPosition({ ...sampleBackend(world.ben), hasEnded: () => false, positions });
  await say('@ben, four');
  await markRead(await say('@ben, five'));
  await markRead(await say('@ben, six'));
  expect(world.countRequests('rpc/mark_channel_read_v1')).toBe(before + 1);

  const count = async () => {
    const restarted = createCountSinceRead({
      ...sampleBackend(world.ben),
      positions: createDeviceReadPositions('ben', device),
      userId: smallPeople.ben.id,
      getUsername: () => 'ben',
      listBlocked: () => [],
    });
    const unread = await createChannelUnreadService(sampleBackend(world.ben)).listCommunityUnread(small.community);
    const states = await restarted(unread.ok ? unread.data : []);
    return states.find(state => state.channelId === channelId);
  };
  expect(await count()).toMatchObject({ unreadCount: 0, mentionCount: 0 });
  await say('Seven');
  await say('@ben, eight');
  expect(await count()).toMatchObject({ unreadCount: 2, mentionCount: 1 });
});
