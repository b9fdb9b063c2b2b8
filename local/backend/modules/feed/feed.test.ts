import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import type { Message } from '../chat/messages.ts';

const world = openSmallWorld({ each: true });
type Who = 'ada' | 'ben' | 'cem' | 'dora';

async function write(who: Who, message_body: string, { channel = small.general, isPost = false } = {}) {
  const place = { target_community_id: small.community, target_channel_id: channel };
  const sent = await call(world[who], 'send_text_message_idempotent', { ...place, message_body });
  const [{ id }] = sent as [Message];
  if (isPost) expect(await call(world[who], 'mark_feed_post', { target_message_id: id })).toBe(true);
  return id;
}
async function feedOf(who: Who): Promise<Record<string, unknown>[]> {
  const first = { cursor_created_at: null, cursor_message_id: null, result_limit: 41 };
  return (await call(world[who], 'list_mention_feed', first)) as Record<string, unknown>[];
}
const idsIn = async (who: Who) => (await feedOf(who)).map(post => post.message_id);

test('the feed holds what names its reader and what is offered to them, as long as they may see it', async () => {
  await write('ada', 'Just talk');
  const named = await write('ada', 'Hello @ben');
  const post = await write('ada', 'News for everybody', { isPost: true });
  await write('ada', 'For ourselves, @ben', { channel: small.backRoom, isPost: true });
  expect(await idsIn('ben')).toEqual([post, named]);
  expect(await idsIn('dora')).toEqual([post]);
  expect(await idsIn('cem')).toEqual([]);
  await call(world.cem, 'follow_user', { target_user_id: smallPeople.ada.id });
  expect(await idsIn('cem')).toEqual([post]);
  expect(await call(world.ben, 'mark_feed_post', { target_message_id: named })).toBe('FEED_POST_FORBIDDEN');

  await call(world.ada, 'delete_message_with_version', { target_message_id: post, expected_edited_at: null });
  expect(await idsIn('ben')).toEqual([named]);
});

test('a comment is stored once, counted for all, and not shown to people who are apart', async () => {
  const target_message_id = await write('ada', 'Who bakes?', { isPost: true });
  const comment = { target_message_id, comment_body: 'I do', target_client_message_id: crypto.randomUUID() };
  const first = await call(world.ben, 'send_message_feed_comment_v1', comment);
  expect(await call(world.ben, 'send_message_feed_comment_v1', comment)).toEqual(first);
  expect(await call(world.cem, 'send_message_feed_comment_v1', comment)).toBe('MESSAGE_NOT_FOUND');
  expect(await feedOf('dora')).toMatchObject([{ comment_count: 1, comment_preview: [{ body: 'I do' }] }]);
  await call(world.dora, 'block_user', { target_user_id: smallPeople.ben.id });
  expect(await feedOf('dora')).toMatchObject([{ comment_count: 0, comment_preview: [] }]);
});

test('a post stays new until it is read here or in its channel', async () => {
  const older = await write('ada', 'One @ben');
  const newer = await write('ada', 'Two @ben');
  const unread = async () => (await feedOf('ben')).filter(post => post.is_unread).map(post => post.message_id);
  expect(await unread()).toEqual([newer, older]);
  await call(world.ben, 'mark_feed_item_read_v1', { target_message_id: newer });
  expect(await unread()).toEqual([older]);
  await call(world.ben, 'mark_channel_read_v1', { target_channel_id: small.general, target_message_id: older });
  expect(await unread()).toEqual([]);
});
