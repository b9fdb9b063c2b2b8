import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { communities } from '../communities/communities.ts';
import { profile_mutes } from '../people/relations.ts';

const world = openSmallWorld({ each: true });

const choose = (target_place_id: string, next_level: 'all' | 'mentions' | null, next_muted = false) =>
  call(world.cem, 'choose_notifications', { target_place_id, next_level, next_muted });
const write = (target_channel_id: string, message_body: string, who: 'ada' | 'ben' = 'ada') =>
  call(world[who], 'send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id,
    message_body,
  });
const join = () =>
  call(world.cem, 'join_public_community', { target_community_id: small.community, accepted_rules_version: null });

/** What Cem hears of, when each of these is written. */
async function listen() {
  for (const channel of [small.general, small.news, small.backRoom]) await write(channel, 'Good morning');
  await write(small.general, '@cem wake up');
  const { data } = await world.cem.from('notifications').select('notification_type').order('created_at');
  return data?.map(({ notification_type }) => notification_type);
}
const [message, news, mention] = ['channel_message', 'announcement_posted', 'mention_received'];

test.each([
  ['all', [message, news, mention]],
  ['mentions', [news, mention]],
  ['none', [mention]],
] as const)('who joins a community that chose "%s" for new members hears of %j', async (level, heard) => {
  world.db(communities).update({ id: small.community }, { default_notification_level: level });
  await join();
  world.db(communities).update({ id: small.community }, { default_notification_level: 'mentions' });
  expect(await listen()).toEqual(heard);
});

test.each<[string, () => Promise<unknown>, string[]]>([
  ['one channel', () => choose(small.general, 'all'), [message!, news!, mention!]],
  [
    'all but one channel',
    async () => [await choose(small.community, 'all'), await choose(small.general, 'mentions')],
    [news!, mention!],
  ],
  [
    'all of a muted community',
    async () => [await choose(small.community, 'all', true), await choose(small.general, 'all')],
    [mention!],
  ],
  [
    'mentions alone, and no news',
    async () => world.cem.from('announcement_channel_followers').delete().match({ channel_id: small.news }),
    [mention!],
  ],
])('whoever chose %s hears of that', async (_, choose, heard) => {
  await join();
  await choose();
  expect(await listen()).toEqual(heard);
});

test('of each conversation the newest message stands for all, but none of somebody muted', async () => {
  await join();
  await choose(small.general, 'all');
  for (const text of ['one', 'two', 'three']) await write(small.general, text);
  world.db(profile_mutes).insert({ muter_id: smallPeople.cem.id, muted_id: smallPeople.ben.id });
  await write(small.general, 'four', 'ben');
  const { data } = await world.cem.from('notifications').select('preview, recipient_id');
  expect(data).toEqual([{ preview: 'three', recipient_id: smallPeople.cem.id }]);
});
