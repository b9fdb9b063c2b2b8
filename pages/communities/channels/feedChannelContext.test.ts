import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { communities, community_permission_overrides, roles } from '#local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { canViewChannel, getChannelRights } from '../rules/channelAccess.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { createFeedChannelContext } from './feedChannelContext.ts';

const world = openSmallWorld({ each: true });

type Name = keyof typeof smallPeople;
const contextOf = (name: Name) =>
  createFeedChannelContext({ ...sampleBackend(world[name]), userId: smallPeople[name].id });

async function load(name: Name, context = contextOf(name)) {
  const answer = await context.loadFeedChannelContext([small.community]);
  const [community] = answer.ok ? answer.communities : [];
  return { ok: answer.ok, community };
}

test.each([
  ['ada', 'owner', ['general', 'news', 'back-room']],
  ['dora', 'moderator', ['general', 'news']],
  ['ben', 'member', ['general', 'news']],
  ['cem', 'visitor', ['general', 'news']],
] as const)('%s is seen as %s, with the channels open to such people', async (name, status, names) => {
  const { community } = await load(name);
  const access = getCommunityAccess(smallPeople[name].id, community!);
  const found = community!.categories.flatMap(category => category.channels);
  expect(access.status).toBe(status);
  expect(found.filter(channel => canViewChannel(access, channel)).map(channel => channel.name)).toEqual(names);
  expect(community!.members.map(member => member.userId)).toEqual(status === 'visitor' ? [] : [smallPeople[name].id]);
});

test('what a channel refuses a role is known before anybody writes there', async () => {
  const [member] = world.db(roles).where({ community_id: small.community, system_key: 'member' });
  const change = { target_community_id: small.community, target_scope_type: 'channel', target_scope_id: small.general };
  const refusal = { target_role_id: member!.id, target_permission: 'sendMessages', target_effect: 'deny' };
  await call(world.ada, 'set_community_permission_override', { ...change, ...refusal, change_reason: null });
  const reasonFor = async (name: Name) => {
    const { community } = await load(name);
    const [general] = community!.categories.flatMap(category => category.channels);
    return getChannelRights(getCommunityAccess(smallPeople[name].id, community!), general!).sendBlockReason;
  };
  expect(await Promise.all([reasonFor('ben'), reasonFor('ada')])).toEqual(['sendNotAllowed', undefined]);

  expect(await reasonFor('dora')).toBeUndefined();
  const timeout = { target_community_id: small.community, target_user_id: smallPeople.dora.id, timeout_minutes: 15 };
  await call(world.ada, 'moderate_community_member', {
    ...timeout,
    moderation_action: 'timeout',
    moderation_reason: 'Loud',
  });
  expect(await reasonFor('dora')).toBe('sendNotAllowed');
  const { community } = await load('dora');
  expect(community!.ownTimeout).toEqual({ until: expect.any(String), reason: 'Loud' });
  // On a computer whose clock is slow.
  const clock = vi.spyOn(serverClock, 'now').mockReturnValue(Date.now() + 16 * 60_000);
  expect(await reasonFor('dora')).toBeUndefined();
  clock.mockRestore();
});

test('what a role may do in single channels is known, however much that is', async () => {
  const [member] = world.db(roles).where({ community_id: small.community, system_key: 'member' });
  const allow = (scope_id: string, permission_key: string) =>
    world.db(community_permission_overrides).insert({
      community_id: small.community,
      role_id: member!.id,
      effect: 'allow',
      scope_id,
      permission_key,
    });
  for (let right = 0; right < 1_000; right += 1) allow(small.general, `right${right}`);
  allow(small.news, 'sendMessages');
  const { community } = await load('ben');
  const news = community!.categories.flatMap(({ channels }) => channels).find(({ id }) => id === small.news);
  expect(news?.ownRights).toEqual({ sendMessages: true });

  // Whoever isn't a member of that role still has to know who reads along.
  const override = { community_id: small.community, role_id: member!.id, scope_id: small.general };
  world.db(community_permission_overrides).insert({ ...override, permission_key: 'viewChannel', effect: 'deny' });
  const [general] = (await load('ada')).community!.categories.flatMap(({ channels }) => channels);
  expect(general).toMatchObject({ id: small.general, seenBy: { [member!.id]: false } });
  world.db(community_permission_overrides).delete({ ...override, permission_key: 'viewChannel' });
});

test('a community that is closed to somebody is left out; one that cannot be read whole fails', async () => {
  world.db(communities).update({ id: small.community }, { visibility: 'private' });
  expect(await load('cem')).toEqual({ ok: true, community: undefined });
  world.trouble.refuse('GET /rest/v1/channel_categories', 500);
  expect(await load('ben')).toEqual({ ok: false, community: undefined });
});

test('tells of changes by others, and then reads the roles afresh', async () => {
  const context = contextOf('ben');
  const onChange = vi.fn();
  await load('ben', context);
  const stop = context.watchFeedChannelContext(() => [small.community], onChange);
  await vi.waitFor(() => expect(world.joinedTopics()).toContainEqual(expect.stringContaining('feed-context:')));

  const role = world.db(roles).find({ community_id: small.community, system_key: 'member' })!;
  await call(world.ada, 'update_community_role', {
    target_community_id: small.community,
    target_role_id: role.id,
    target_name: role.name,
    target_color: role.color,
    target_icon: null,
    target_level: role.level,
    target_permissions: { ...role.permissions, viewChannel: false },
    change_reason: null,
  });
  await vi.waitFor(() => expect(onChange).toHaveBeenCalledTimes(1));
  const { community } = await load('ben', context);
  const access = getCommunityAccess(smallPeople.ben.id, community!);
  expect(canViewChannel(access, { isPrivate: false, publicReadEnabled: true })).toBe(false);
  stop();
});
