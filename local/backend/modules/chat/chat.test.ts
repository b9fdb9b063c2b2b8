import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { channels, communities } from '../communities/communities.ts';
import type { Message } from './messages.ts';

const world = openSmallWorld({ each: true });

type Who = 'ada' | 'ben' | 'cem' | 'dora';

async function send(who: Who, message_body: string, more: object = {}): Promise<Message> {
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const { data, error } = await world[who].rpc('send_text_message_idempotent', { ...place, message_body, ...more });
  if (error) throw error;
  return data[0];
}
async function inbox(who: Who): Promise<[string, string][]> {
  const { data } = await world[who].from('notifications').select('category, preview').is('deleted_at', null);
  return data!.map(notice => [notice.category, notice.preview]);
}

test('a repeated send stores one message, in the order of the channel', async () => {
  const key = { target_client_message_id: 'one' };
  const first = await send('ben', 'Hello', key);
  const second = await send('ada', 'Hi Ben');
  expect(await send('ben', 'Hello', key)).toEqual(first);
  expect([first.sequence, second.sequence]).toEqual([1, 2]);
});

test('people hear of mentions and answers where they can read them, and no longer once these are gone', async () => {
  const question = await send('ben', 'Who has the key, @dora? `@cem` and @cem can’t come.');
  await send('ada', '@ben me', { target_reply_to_message_id: question.id });
  const secret = { target_channel_id: small.backRoom };
  const answer = await send('ada', 'Just for us, @ben', secret);
  expect(answer.channel_id).toBe(small.backRoom);
  expect(await inbox('dora')).toEqual([['mention', question.body]]);
  expect(await inbox('ben')).toEqual([['mention', '@ben me']]);
  expect(await inbox('cem')).toEqual([]);

  const gone = { target_message_id: question.id, expected_edited_at: null };
  await call(world.ben, 'delete_message_with_version', gone);
  expect(await inbox('dora')).toEqual([]);
  const { data: left } = await world.cem.from('messages').select('body').eq('id', question.id);
  expect(left).toEqual([{ body: '' }]);
});

test('nobody hears any longer what is answered to them in a channel that has been closed to them', async () => {
  const { id: message } = await send('ben', 'Who has the key?');
  world.db(channels).update({ id: small.general }, { is_private: true });
  await send('ada', 'Ben must not know', { target_reply_to_message_id: message });
  await call(world.ada, 'set_message_reaction', {
    target_message_id: message,
    target_emoji: '👍',
    target_reacted: true,
  });
  expect(await inbox('ben')).toEqual([]);
});

test('whoever was mentioned by mistake has no notification of it any more once that is corrected', async () => {
  const { id: target_message_id } = await send('ben', 'Who has the key, @dora?');
  const correction = { target_message_id, next_body: 'Who has the key, @ada?', expected_edited_at: null };
  await call(world.ben, 'edit_message_with_version', correction);
  expect([await inbox('dora'), await inbox('ada')]).toEqual([[], [['mention', correction.next_body]]]);
});

test('nothing of whom somebody has blocked waits in their inbox, nor comes there', async () => {
  const { id: target_message_id } = await send('ben', 'Who has the key?');
  const answer = () => send('dora', 'Not you', { target_reply_to_message_id: target_message_id });
  await answer();
  await call(world.ben, 'block_user', { target_user_id: smallPeople.dora.id });
  await answer();
  await call(world.dora, 'set_message_reaction', { target_message_id, target_emoji: '🙄', target_reacted: true });
  const { data } = await world.ben.from('notifications').select('category, read_at');
  expect(data).toEqual([{ category: 'reply', read_at: expect.any(String) }]);
});

test('who is called with everyone hears of it, where they can read it', async () => {
  const call = await send('ben', 'Tomorrow at nine, @everyone!');
  await send('ada', 'And us, @everyone', { target_channel_id: small.backRoom });
  expect(await inbox('dora')).toEqual([['mention', call.body]]);
  expect(await inbox('ada')).toEqual([['mention', call.body]]);
});

test('changes name the version they know, and belong to the author or a moderator', async () => {
  const { id: target_message_id } = await send('ben', 'Frist');
  const edit = (who: Who, expected_edited_at: string | null) =>
    call(world[who], 'edit_message_with_version', { target_message_id, next_body: 'First', expected_edited_at });
  const remove = (who: Who, expected_edited_at: string | null) =>
    call(world[who], 'delete_message_with_version', { target_message_id, expected_edited_at });
  expect(await edit('ada', null)).toBe('MESSAGE_EDIT_FORBIDDEN');
  const [{ edited_at }] = (await edit('ben', null)) as [Message];
  expect(await edit('ben', null)).toBe('MESSAGE_VERSION_CONFLICT');
  expect(await remove('dora', null)).toBe('MESSAGE_VERSION_CONFLICT');
  expect(await remove('dora', edited_at)).toMatchObject([{ id: target_message_id }]);
  expect(await edit('ben', edited_at)).toBe('MESSAGE_DELETED_CONFLICT');
});

test('each person has one reaction on a message', async () => {
  const { id } = await send('ben', 'Cake?');
  const react = (who: Who, target_emoji: string, target_reacted = true) =>
    call(world[who], 'set_message_reaction', { target_message_id: id, target_emoji, target_reacted });
  const row = { message_id: id, reacted_by_current_user: true };
  await react('ada', '👍');
  expect(await react('dora', '👍')).toEqual([{ ...row, emoji: '👍', reaction_count: 2 }]);
  expect(await react('dora', '🍰')).toEqual([{ ...row, emoji: '🍰', reaction_count: 1 }]);
  const { data: notices } = await world.ben.from('notifications').select('title');
  expect(notices).toEqual([{ title: 'Ada reacted with 👍' }, { title: 'Dora reacted with 🍰' }]);
  await react('dora', '🍰', false);
  const summaries = await call(world.ben, 'list_message_reaction_summaries', { target_message_ids: [id] });
  expect(summaries).toEqual([{ ...row, emoji: '👍', reaction_count: 1, reacted_by_current_user: false }]);
  expect(await react('cem', '👍')).toBe('MESSAGE_REACTION_FORBIDDEN');
});

test('what is unread counts until it is read, and reading never goes back', async () => {
  const unread = async () => {
    const rows = await call(world.ben, 'get_my_community_unread_state', { target_community_id: small.community });
    const state = (rows as Record<string, unknown>[]).find(row => row.channel_id === small.general)!;
    return [state.unread_count, state.mention_count];
  };
  const read = ({ id }: Message) =>
    call(world.ben, 'mark_channel_read_v1', { target_channel_id: small.general, target_message_id: id });
  const first = await send('ada', 'One');
  const second = await send('ada', '@ben two');
  await send('ben', 'Three');
  expect(await unread()).toEqual([2, 1]);
  await call(world.ben, 'block_user', { target_user_id: smallPeople.ada.id });
  expect(await unread()).toEqual([0, 0]);
  await call(world.ben, 'unblock_user', { target_user_id: smallPeople.ada.id });
  await read(second);
  await read(first);
  expect(await unread()).toEqual([0, 0]);
});

test('whoever wrote what a thread hangs on hears of its answers, which are read there and not in the channel', async () => {
  const { id: target_parent_message_id } = await send('ben', 'Who has the key?');
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const opening = { ...place, target_parent_message_id, thread_name: 'Key' };
  const { id: target_thread_id } = (await call(world.ada, 'open_or_create_thread', opening)) as Message;
  const answer = async (who: Who, message_body: string) =>
    call(world[who], 'send_thread_message', { target_thread_id, message_body, target_client_message_id: message_body });
  await answer('ada', 'I do');
  await answer('dora', '@ada and @ben: me too');
  expect(await inbox('ben')).toEqual([
    ['reply', 'I do'],
    ['mention', '@ada and @ben: me too'],
  ]);
  const count = async () => {
    const extras = await call(world.ben, 'list_message_extras', { message_ids: [target_parent_message_id] });
    const unread = await call(world.ben, 'get_my_community_unread_state', { target_community_id: small.community });
    return [extras, (unread as { mention_count: number }[]).map(state => state.mention_count)];
  };
  const thread = { replyCount: 2, unreadCount: 2, authorIds: [smallPeople.dora.id, smallPeople.ada.id] };
  expect(await count()).toMatchObject([[{ thread }], [0, 0]]);
  await call(world.ben, 'block_user', { target_user_id: smallPeople.dora.id });
  expect(await count()).toMatchObject([[{ thread: { ...thread, unreadCount: 1 } }], [0, 0]]);
  await call(world.ben, 'mark_thread_read', { target_thread_id });
  expect(await count()).toMatchObject([[{ thread: { ...thread, unreadCount: 0 } }], [0, 0]]);
});

test('a poll takes one vote from each who can read it, until it is closed', async () => {
  const { id: target_message_id } = await send('ben', 'Lunch');
  const poll = { target_message_id, poll_question: 'Where?', allow_multiple_choices: false, poll_closes_at: null };
  const create = (option_texts: string[]) => call(world.ben, 'create_poll_atomic', { ...poll, option_texts });
  expect(await create(['Here', 'here'])).toBe('POLL_INVALID');
  const created = (await create(['Here', 'There'])) as { id: string; options: { id: string }[] };
  const target_poll_id = created.id;
  const vote = async (who: Who, index: number) => {
    const target_option_id = created.options[index]!.id;
    const state = await call(world[who], 'toggle_poll_vote', { target_poll_id, target_option_id });
    return typeof state === 'string'
      ? state
      : (state as typeof created).options.map(option => 'voteCount' in option && option.voteCount);
  };
  await vote('ada', 0);
  expect(await vote('ada', 1)).toEqual([0, 1]);
  expect(await vote('dora', 1)).toEqual([0, 2]);
  expect(await call(world.ada, 'close_poll', { target_poll_id })).toMatchObject({ closedAt: expect.any(String) });
  expect(await vote('ben', 0)).toBe('POLL_CLOSED');
});

test('a file is its uploader’s until it is sent, then the channel’s', async () => {
  const upload = { communityId: small.community, fileName: 'cat.png', mimeType: 'image/png', sizeBytes: 3 };
  const authorize = (who: Who, channelId: string) =>
    world[who].functions.invoke('create-message-attachment-upload', { body: { ...upload, channelId } });
  expect((await authorize('ben', small.backRoom)).error).toBeTruthy();
  const { path: storage_path, token } = (await authorize('ben', small.general)).data;
  const files = world.ben.storage.from('message-attachments');
  const sent = await files.uploadToSignedUrl(storage_path, token, new Blob(['png'], { type: 'image/png' }));
  expect(sent.error).toBeNull();
  const details = { file_name: 'cat.png', mime_type: 'image/png', size_bytes: 3, attachment_type: 'image' };
  const row = { ...details, storage_path, uploader_id: smallPeople.ben.id };
  const { data: file } = await world.ben.from('attachments').insert(row).select('id').single();
  const canSign = async (who: Who) =>
    !(await world[who].storage.from('message-attachments').createSignedUrl(storage_path, 60)).error;

  const attached = { target_attachment_ids: [file!.id] };
  await expect(send('ben', 'Look', attached)).rejects.toThrow('MESSAGE_ATTACHMENT_INVALID');
  await world.ben.functions.invoke('complete-message-attachment-scan', { body: { attachmentId: file!.id } });
  await expect(send('ada', 'Mine!', attached)).rejects.toThrow('MESSAGE_ATTACHMENT_INVALID');
  expect([await canSign('ben'), await canSign('ada')]).toEqual([true, false]);
  await send('ben', 'Look', attached);
  expect(await canSign('ada')).toBe(true);
});

test('a link to what somebody said shows none of it to people who have blocked them', async () => {
  const { id: p_message } = await send('dora', 'Look at me');
  const preview = () => call(world.ben, 'resolve_zuvan_post_link_v1', { p_message });
  expect(await preview()).toMatchObject({ excerpt: 'Look at me' });
  await call(world.ben, 'block_user', { target_user_id: smallPeople.dora.id });
  expect(await preview()).toEqual({ classification: 'UNAUTHORIZED' });
});

test('what is pinned above a channel says nothing to people who have blocked its author', async () => {
  const { id: target_message_id } = await send('dora', 'Look at me');
  const target_channel_id = small.general;
  await call(world.ada, 'set_channel_message_pin_v1', { target_channel_id, target_message_id, pinned: true });
  const read = () => call(world.ben, 'read_channel_message_pin_v1', { target_channel_id });
  expect(await read()).toEqual({ id: target_message_id, excerpt: 'Look at me' });
  await call(world.ben, 'block_user', { target_user_id: smallPeople.dora.id });
  expect(await read()).toEqual({ id: target_message_id, excerpt: '' });
});

test('people who keep apart are not suggested to each other by name', async () => {
  const suggest = async (who: Who, prefix: string) => {
    const place = { target_community_id: small.community, target_channel_id: small.general, surface: 'public' };
    return ((await call(world[who], 'search_mention_candidates_v1', { prefix, ...place })) as object[]).length;
  };
  expect([await suggest('ben', 'dora'), await suggest('dora', 'ben')]).toEqual([1, 1]);
  await call(world.ben, 'block_user', { target_user_id: smallPeople.dora.id });
  expect([await suggest('ben', 'dora'), await suggest('dora', 'ben')]).toEqual([0, 0]);
});

test('a link shows what its reader may see of the place behind it', async () => {
  const preview = (who: Who, raw_url: string) => call(world[who], 'resolve_zuvan_link_preview_v1', { raw_url });
  expect(await preview('ben', 'https://corvela.test/@ada')).toMatchObject({
    classification: 'PROFILE',
    displayName: 'Ada',
  });
  const place = 'https://corvela.test/c/small-world';
  expect(await preview('ben', place)).toMatchObject({ classification: 'COMMUNITY', cta: 'go', memberCount: 3 });
  world.db(communities).update({ id: small.community }, { visibility: 'private', description: 'Ours' });
  expect(await preview('cem', place)).toMatchObject({ cta: 'invite', memberCount: null, description: null });
  const { id: p_message } = await send('ben', 'Nothing for strangers');
  expect(await call(world.ada, 'resolve_zuvan_post_link_v1', { p_message })).toMatchObject({ authorName: 'Ben' });
  expect(await call(world.cem, 'resolve_zuvan_post_link_v1', { p_message })).toEqual({
    classification: 'UNAUTHORIZED',
  });
});
