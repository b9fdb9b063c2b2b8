import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { messageStore } from '#chat/history/messageStore.ts';
import { communityRoster } from '#communities/joined/communityServices.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { createStore } from '#core/state/store.ts';
import { community_members, roles } from '#local/backend/modules/communities/communities.ts';
import { admit } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { followCommunityPresence } from '#people/presence/followCommunityPresence.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { createShell } from '#shell/start/createShell.ts';

/** As the application finds them. */
const features = import.meta.glob<Feature>(
  ['#people/presence/memberNews.feature.ts', '#chat/chat.feature.ts', '#communities/communities.feature.ts'],
  { eager: true, import: 'feature' },
);

const world = openSmallWorld({ signedIn: 'ben' });
beforeAll(() => {
  vi.stubGlobal('location', { search: '' });
});
afterAll(() => {
  vi.unstubAllGlobals();
});

const place = { communityId: small.community, channelId: small.general };
const say = (message_body: string, channel = small.general) =>
  call(world.ada, 'send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id: channel,
    message_body,
  }) as Promise<[{ id: string }]>;

test('what others do in an open community is there at once, and nothing is left open at the end', async () => {
  await say('Before Ben came', small.news);
  const shell = createShell({ userId: smallPeople.ben.id, features: Object.values(features), report: vi.fn() });
  const { use } = shell;
  const community = () => use(communityStore).find(small.community);
  const unread = () =>
    Object.fromEntries(
      (community()?.categories ?? []).flatMap(({ channels }) => channels.map(one => [one.name, one.unread ?? false])),
    );
  const shown = () =>
    use(messageStore)
      .of(small.general)
      .getSnapshot()
      .messages.map(({ body, reactions }) =>
        [body, ...reactions.map(({ emoji, count }) => `${emoji} ${count}`)].join(),
      );

  shell.start();
  await vi.waitFor(() => expect(unread()).toEqual({ general: false, news: true }));
  use(communityStore).openCommunity(small.community);
  use(messageStore).openChannel(place);
  shell.attention.show(small.general, true);
  await vi.waitFor(() =>
    expect(
      community()
        ?.members.map(one => one.displayName)
        .sort(),
    ).toEqual(['Ada', 'Ben', 'Dora']),
  );
  const kinds = () => world.joinedTopics().map(topic => topic.split(/:[\da-f]{8}-/)[0]);
  await vi.waitFor(() =>
    expect(kinds().sort()).toEqual([
      'community-reactions',
      'community:member-roles',
      'feed-context',
      'feed-restrictions',
      'memberships',
      'presence:community',
      'profile-media:centralized:v1',
      'room:community',
      'unread',
    ]),
  );

  const [{ id }] = await say('Hello');
  await vi.waitFor(() => expect(shown()).toEqual(['Hello']));
  await call(world.ada, 'set_message_reaction', { target_message_id: id, target_emoji: '👋', target_reacted: true });
  await vi.waitFor(() => expect(shown()).toEqual(['Hello,👋 1']));
  expect(unread().general).toBe(false);

  world.trouble.closeChannels();
  await say('Is anybody here?');
  await vi.waitFor(() => expect(shown()).toEqual(['Hello,👋 1', 'Is anybody here?']));

  await shell.stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});

test('members come, go, appear and change their names before the eyes of the others', async () => {
  const shell = createShell({ userId: smallPeople.ben.id, features: Object.values(features), report: vi.fn() });
  const { use } = shell;
  shell.start();
  use(communityStore).openCommunity(small.community);
  const members = () =>
    use(communityStore)
      .find(small.community)
      ?.members.map(one => `${one.displayName} ${one.status}`);
  const see = (...expected: string[]) =>
    vi.waitFor(() => expect(members()).toEqual(expect.arrayContaining(expected)), 4_000);
  await see('Ada offline', 'Dora offline');
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(9));

  const session = { target_session_id: 'window' };
  await call(world.dora, 'set_my_presence_session', { ...session, target_status: 'dnd', share_presence: true });
  await see('Dora dnd');
  const readStatus = async () => {
    const list = await use(communityRoster).listMembers(small.community);
    return list.ok && list.data.find(({ displayName }) => displayName === 'Dora')?.status;
  };
  expect(await readStatus()).toBe('dnd');
  await call(world.dora, 'clear_my_presence_session', session);
  await see('Dora offline');
  // The list itself is kept for a while.
  expect(await readStatus()).toBe('offline');
  await world.dora.from('profiles').update({ display_name: 'Dorothea' }).eq('id', smallPeople.dora.id);
  await see('Dorothea offline');

  const rolesOf = (userId: string) => {
    const community = use(communityStore).find(small.community);
    const held = community?.members.find(member => member.userId === userId)?.roleIds;
    return community?.roles.filter(({ id }) => held?.includes(id)).map(({ systemKey }) => systemKey);
  };
  expect(rolesOf(smallPeople.dora.id)).toEqual(['moderator']);
  const { id: memberId } = world.db(community_members).find({ user_id: smallPeople.dora.id })!;
  const { id: adminRole } = world.db(roles).find({ community_id: small.community, system_key: 'admin' })!;
  await call(world.ada, 'set_community_member_roles', {
    target_community_id: small.community,
    target_member_id: memberId,
    target_role_ids: [adminRole],
    change_reason: 'She knows everybody',
  });
  await vi.waitFor(() => expect(rolesOf(smallPeople.dora.id)).toEqual(['admin']), 4_000);

  admit(world.db, small.community, smallPeople.cem.id);
  const leave = followCommunityPresence(world.cem, {
    communityId: small.community,
    userId: smallPeople.cem.id,
    ownStatus: createStore<'idle'>('idle'),
    describeOwn: () => ({ displayName: 'Nobody', avatarUrl: null }),
    onChange() {},
  });
  await see('Cem idle');
  leave();
  await see('Cem offline');
  await shell.stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});
