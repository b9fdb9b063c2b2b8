import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small } from '../../../local/backend/world/smallWorld.ts';
import { call } from '../../../local/backend/world/startSmallWorld.ts';
import { createChannelReadPosition } from './channelReadPosition.ts';

const world = openSmallWorld();

const channelId = small.general;

async function say(message_body: string): Promise<string> {
  const place = { target_community_id: small.community, target_channel_id: channelId };
  const [message] = (await call(world.ada, 'send_text_message_idempotent', { ...place, message_body })) as {
    id: string;
  }[];
  return message!.id;
}

test('what was read stays read, told as rarely as possible', async () => {
  const { markRead } = createChannelReadPosition({ ...sampleBackend(world.ben), hasEnded: () => false });
  const said = [await say('One'), await say('Two'), await say('Three')];
  await Promise.all(said.map(messageId => markRead({ channelId, messageId })));
  const unread = await call(world.ben, 'get_my_community_unread_state', { target_community_id: small.community });
  expect(unread).toContainEqual(expect.objectContaining({ channel_id: channelId, unread_count: 0 }));
  expect(world.countRequests('rpc/mark_channel_read_v1')).toBe(2);
});

test('a backend that does not keep it is asked once', async () => {
  const before = world.countRequests('rpc/mark_channel_read_v1');
  world.trouble.refuse('rpc/mark_channel_read_v1', 404, { code: 'PGRST202', message: '' });
  const { markRead } = createChannelReadPosition({ ...sampleBackend(world.ben), hasEnded: () => false });
  const messageId = await say('Four');
  await markRead({ channelId, messageId });
  await markRead({ channelId, messageId });
  expect(world.countRequests('rpc/mark_channel_read_v1')).toBe(before + 1);
});
