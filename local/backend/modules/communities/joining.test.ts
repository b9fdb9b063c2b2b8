import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { notifications } from '../notifications/notifications.ts';
import { channels, communities } from './communities.ts';

const world = openSmallWorld({ each: true });

const target = { target_community_id: small.community };

test('a repeated creation finds its community; a changed one is refused', async () => {
  const wish = {
    target_kind: 'text',
    target_creation_request_id: crypto.randomUUID(),
    community_name: 'Night shift',
    community_description: null,
    community_icon_url: null,
    community_accent_color: '#007571',
    community_visibility: 'private',
    community_public_read_enabled: true,
    community_template_id: 'custom',
    requested_slug: 'night-shift',
  };
  const create = (changes = {}) => call(world.cem, 'create_addressed_community_v1', { ...wish, ...changes });
  const created = (await create()) as { slug: string; community: { id: string; public_read_enabled: boolean } };
  expect(created).toMatchObject({ ok: true, slug: 'night-shift', community: { public_read_enabled: false } });
  expect(await create()).toEqual(created);
  expect(await create({ community_name: 'Day shift' })).toBe('COMMUNITY_CREATION_KEY_CONFLICT');
  expect(
    world
      .db(channels)
      .where({ community_id: created.community.id })
      .map(channel => channel.name),
  ).toContain('welcome');
  expect(await create({ target_creation_request_id: crypto.randomUUID() })).toBe('SLUG_TAKEN');
});

test('a secret community is founded with a confirmed address alone, and nobody finds it', async () => {
  const wish = {
    target_kind: 'text',
    target_creation_request_id: crypto.randomUUID(),
    community_name: 'Lantern night',
    community_accent_color: '#007571',
  };
  const found = () => call(world.cem, 'create_secret_community', wish);
  const community = (await found()) as { id: string };
  expect(community).toMatchObject({ visibility: 'secret', public_read_enabled: false, slug: null });
  expect(await found()).toEqual(community);
  expect((await world.ada.from('communities').select('id').eq('id', community.id)).data).toEqual([]);
});

test.each([
  [{}, null, 'joined'],
  [{ rules_enabled: true }, null, 'RULES_ACCEPTANCE_REQUIRED'],
  [{ rules_enabled: true }, '1', 'joined'],
  [{ rules_enabled: true, rules_version: '2' }, '1', 'RULES_ACCEPTANCE_REQUIRED'],
  [{ discovery_join_policy: 'request' as const }, null, 'JOIN_REQUEST_REQUIRED'],
  [{ visibility: 'private' as const }, null, 'PRIVATE_COMMUNITY_INVITE_REQUIRED'],
])('joining a community with %j after accepting rules %s: %s', async (settings, accepted_rules_version, expected) => {
  world.db(communities).update({ id: small.community }, settings);
  const joined = await call(world.cem, 'join_public_community', { ...target, accepted_rules_version });
  expect(Array.isArray(joined) ? joined[0].join_status : joined).toBe(expected);
});

test('discovery shows what is listed, and asks where the community wants to be asked', async () => {
  const list = async () => (await call(world.cem, 'list_public_discovery_communities', {})) as { name: string }[];
  const next = { ...target, next_listed: true, next_category: 'music', next_join_policy: 'request' };
  expect(await call(world.ben, 'set_community_discovery_listing', next)).toBe('PERMISSION_DENIED');
  expect(await list()).toEqual([]);
  await call(world.ada, 'set_community_discovery_listing', next);
  expect(await list()).toMatchObject([{ name: 'Small world', member_count: 3, is_member: false }]);
  expect(await call(world.cem, 'join_or_request_discovery_community', target)).toBe('requested');
  expect(await call(world.ben, 'join_or_request_discovery_community', target)).toBe('already_member');
});

test('a member leaves; the owner can’t', async () => {
  const leave = async (who: 'ada' | 'ben') =>
    (await world[who].from('community_members').delete().eq('community_id', small.community).select('id')).data!.length;
  expect([await leave('ben'), await leave('ada')]).toEqual([1, 0]);
});

test('whoever looks after members hears of new ones, in one entry until it is read', async () => {
  const noticesOf = (who: 'ada' | 'ben' | 'dora') =>
    world
      .db(notifications)
      .where({ recipient_id: smallPeople[who].id, notification_type: 'community_new_member' })
      .map(({ title }) => title);
  const join = (who: 'ben' | 'cem') => call(world[who], 'join_public_community', { ...target });
  async function comeBack() {
    await world.ben.from('community_members').delete().eq('user_id', smallPeople.ben.id);
    await join('ben');
  }
  await join('cem');
  expect([noticesOf('ada'), noticesOf('dora'), noticesOf('ben')]).toEqual([['Cem'], ['Cem'], []]);
  for (let times = 0; times < 2; times += 1) await comeBack();
  expect(noticesOf('ada')).toEqual(['Ben +1']);
  world.db(notifications).update({}, { read_at: new Date().toISOString() });
  await comeBack();
  expect(noticesOf('ada')).toEqual(['Ben +1', 'Ben']);
});
