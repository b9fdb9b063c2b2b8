import { beforeAll, expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { communities, community_member_roles, community_members, roles } from './communities.ts';

const world = openSmallWorld();
beforeAll(async () => {
  for (const channel of [small.general, small.news, small.backRoom])
    expect(await send('ada', channel, 'Hello')).toBe('Hello');
});

type Who = 'nobody' | 'ada' | 'ben' | 'cem' | 'dora';

async function send(who: Who, channel: string, message_body: string): Promise<unknown> {
  const place = { target_community_id: small.community, target_channel_id: channel };
  const sent = await call(world[who], 'send_text_message_idempotent', { ...place, message_body });
  return Array.isArray(sent) ? sent[0].body : sent;
}

async function visible(who: Who, table: string): Promise<number> {
  const { data, error } = await world[who].from(table).select('*');
  if (error) throw error;
  return data.length;
}

/** Rows that each of them reads: channels, messages, members, roles. */
test.each<[Who, number[], number[]]>([
  ['ada', [3, 3, 3, 4], [3, 3, 3, 4]],
  ['dora', [2, 2, 3, 4], [2, 2, 3, 4]],
  ['ben', [2, 2, 3, 4], [2, 2, 3, 4]],
  ['cem', [2, 2, 3, 4], [0, 0, 0, 0]],
  ['nobody', [2, 2, 3, 4], [0, 0, 0, 0]],
])('%s reads %j rows of a public community, %j of a private one', async (who, whenPublic, whenPrivate) => {
  const tables = ['channels', 'messages', 'community_members', 'roles'];
  const rows = () => Promise.all(tables.map(table => visible(who, table)));
  expect(await rows()).toEqual(whenPublic);
  world.db(communities).update({ id: small.community }, { visibility: 'private' });
  expect(await rows()).toEqual(whenPrivate);
  expect(await visible(who, 'communities')).toBe(whenPrivate[0] ? 1 : 0);
  world.db(communities).update({ id: small.community }, { visibility: 'public' });
});

test('whoever holds no role reads what newcomers read', async () => {
  const [ben] = world.db(community_members).where({ user_id: smallPeople.ben.id });
  const held = world.db(community_member_roles).delete({ member_id: ben!.id });
  world.db(community_members).update({ id: ben!.id }, { role_id: null });
  const found = await visible('ben', 'channels');
  world.db(community_members).update({ id: ben!.id }, { role_id: ben!.role_id });
  for (const row of held) world.db(community_member_roles).insert(row);
  expect(found).toBe(2);
});

const refused = 'MESSAGE_SEND_FORBIDDEN';
test.each<[Who, unknown, unknown, unknown]>([
  ['ada', 'Hi', 'Hi', 'Hi'],
  ['dora', 'Hi', 'Hi', refused],
  ['ben', 'Hi', refused, refused],
  ['cem', refused, refused, refused],
])('%s writes in general, news and the back room: %s, %s, %s', async (who, ...answers) => {
  const places = [small.general, small.news, small.backRoom];
  expect(await Promise.all(places.map(place => send(who, place, 'Hi')))).toEqual(answers);
});

test('live changes of a private channel reach only those who see it', async () => {
  const heard: Record<string, string[]> = { ada: [], ben: [], cem: [] };
  const listen = (who: 'ada' | 'ben' | 'cem') =>
    new Promise<void>(subscribed => {
      const changes = { event: 'INSERT', schema: 'public', table: 'messages' } as const;
      world[who]
        .channel('everything', { config: { postgres_changes_options: { wait: true } } })
        .on('postgres_changes', changes, ({ new: message }) => heard[who]!.push(message.body))
        .subscribe(status => status === 'SUBSCRIBED' && subscribed());
    });
  await Promise.all([listen('ada'), listen('ben'), listen('cem')]);
  await send('ada', small.backRoom, 'Between us');
  await send('ada', small.general, 'For everybody');
  await expect.poll(() => Object.values(heard).every(bodies => bodies.includes('For everybody'))).toBe(true);
  expect(heard).toEqual({ ada: ['Between us', 'For everybody'], ben: ['For everybody'], cem: ['For everybody'] });
});

const typingIn = (channel: string) => `typing:community:${small.community}:channel:${channel}`;
test.each<[Who, string, string]>([
  ['ben', `presence:community:${small.community}`, 'SUBSCRIBED'],
  ['cem', `presence:community:${small.community}`, 'CHANNEL_ERROR'],
  ['ben', typingIn(small.general), 'SUBSCRIBED'],
  ['ben', typingIn(small.backRoom), 'CHANNEL_ERROR'],
  ['cem', typingIn(small.general), 'CHANNEL_ERROR'],
])('%s joins %s: %s', async (who, topic, expected) => {
  const channel = world[who].channel(topic, { config: { private: true } });
  const status = await new Promise(resolve => channel.subscribe(resolve));
  await world[who].removeChannel(channel);
  expect(status).toBe(expected);
});

test('taking a right from a role, or giving it in one channel, counts at once', async () => {
  const [member] = (await world.ada.from('roles').select('*').eq('system_key', 'member')).data!;
  const override = {
    target_community_id: small.community,
    target_scope_type: 'channel',
    target_scope_id: small.backRoom,
    target_role_id: member.id,
    target_permission: 'viewChannel',
    change_reason: null,
  };
  const effect = (who: Who, target_effect: string) =>
    call(world[who], 'set_community_permission_override', { ...override, target_effect });
  expect(await effect('ben', 'allow')).toBe('PERMISSION_DENIED');
  await effect('ada', 'allow');
  expect(await send('ben', small.backRoom, 'Thanks')).toBe('Thanks');
  await effect('ada', 'inherit');
  expect(await send('ben', small.backRoom, 'Hello?')).toBe(refused);

  // What is closed to members is closed to visitors as well.
  const closing = { ...override, target_scope_id: small.general };
  await call(world.ada, 'set_community_permission_override', { ...closing, target_effect: 'deny' });
  for (const who of ['ben', 'cem', 'nobody'] as const) expect([who, await visible(who, 'channels')]).toEqual([who, 1]);
  await call(world.ada, 'set_community_permission_override', { ...closing, target_effect: 'inherit' });

  world.db(roles).update({ id: member.id }, { permissions: { ...member.permissions, sendMessages: false } });
  expect(await send('ben', small.general, 'Hello?')).toBe(refused);
});
