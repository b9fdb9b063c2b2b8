import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { channels, communities } from '#local/backend/modules/communities/communities.ts';
import { admit, foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { feature } from '../communities.feature.ts';
import { communityStore } from '../joined/communityStore.ts';
import { communityUnread } from './communityUnread.ts';

/* Ben is signed in and has no community open. */

const blocked = createStore<readonly string[]>([]);
const world = openSmallWorld({ signedIn: 'ben', each: true });
let shell: ReturnType<typeof createShell>;
beforeEach(async () => {
  vi.stubGlobal('location', { search: '' });
  const features = [
    feature,
    { name: 'people', keeps: [ownProfileStore], provides: [provide(blockedUserIds, blocked)] },
  ];
  shell = createShell({ userId: smallPeople.ben.id, features, report: vi.fn() });
  shell.start();
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(5));
  await vi.waitFor(() => expect(shell.use(ownProfileStore).getSnapshot()).not.toBeNull());
  await waitForNames('Small world');
});
afterEach(async () => {
  await shell.stop();
  vi.unstubAllGlobals();
});

const waitForNames = (...names: string[]) =>
  vi.waitFor(() => {
    const all = shell.use(communityStore).getSnapshot();
    expect(all.map(({ name, structureStatus }) => `${name} ${structureStatus}`)).toEqual(
      names.map(name => `${name} ready`),
    );
  }, 5_000);
const waitForBadge = (count: number) =>
  vi.waitFor(() => expect(shell.use(communityUnread).getSnapshot().communityUnread).toBe(count));
const write = (who: 'ada' | 'ben' | 'dora', message_body: string, target_channel_id: string = small.general) =>
  call(world[who], 'send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id,
    message_body,
  }) as Promise<[{ id: string }]>;

test('what others write somewhere lights the badge, until it is read on another device', async () => {
  await write('ada', 'Anybody here?');
  await waitForBadge(1);
  await write('ben', 'I am');
  await write('ada', 'Good, @ben');
  await write('ada', 'And @ben, bring the ladder');
  await waitForBadge(2);
  const channel = { community_id: small.community, name: 'ladders', position: 3 };
  const { id } = world.db(channels).insert(channel);
  await write('ada', 'Ladders go here', id);
  await waitForBadge(3);

  const [{ id: target_message_id }] = await write('ada', 'Thank you');
  await call(world.ben, 'mark_channel_read_v1', { target_channel_id: small.general, target_message_id });
  await waitForBadge(1);
});

test.each([
  ['deleted', 'delete_message_with_version', {}],
  ['corrected', 'edit_message_with_version', { next_body: 'Anybody here?' }],
])('a call that is %s before anybody has read it calls for nobody any more', async (_, procedure, change) => {
  const [{ id: target_message_id }] = await write('ada', 'Anybody here, @ben?');
  await write('ada', '@ben, the ladder');
  await waitForBadge(2);
  await call(world.ada, procedure, { target_message_id, expected_edited_at: null, ...change });
  await waitForBadge(1);
});

test('nothing of somebody blocked lights it', async () => {
  blocked.set([smallPeople.ada.id]);
  await write('ada', '@ben @ben @ben');
  await write('dora', 'Good morning');
  await waitForBadge(1);
  blocked.set([]);
});

test('what happened during a lost connection is there afterwards', async () => {
  const mend = await world.trouble.outage();
  const { id: community_id } = foundCommunity(world.db, { owner_id: smallPeople.ada.id, name: 'Choir', slug: 'choir' });
  admit(world.db, community_id, smallPeople.ben.id);
  world.db(communities).update({ id: small.community }, { name: 'Little world' });
  await mend();
  await write('ada', 'The lights are back');
  await waitForNames('Little world', 'Choir');
  await waitForBadge(1);
});

test('after a lost connection the backend counts once what is unread', async () => {
  const [counts, structures] = ['rpc/get_my_community_unread_state', 'GET /rest/v1/channel_categories'].map(
    route => () => world.countRequests(route),
  ) as [() => number, () => number];
  await vi.waitFor(() => expect(counts()).toBeGreaterThan(0));
  const before = [counts(), structures()] as const;
  const mend = await world.trouble.outage();
  await mend();
  await vi.waitFor(() => expect(structures()).toBe(before[1] + 1), 8_000);
  await write('ada', 'The lights are back');
  await waitForBadge(1);
  expect(counts()).toBe(before[0] + 1);
});

test('communities come, change and go as they do on the person’s other devices', async () => {
  const { id: community_id } = foundCommunity(world.db, { owner_id: smallPeople.ada.id, name: 'Choir', slug: 'choir' });
  const { id } = admit(world.db, community_id, smallPeople.ben.id);
  await waitForNames('Small world', 'Choir');
  world.db(communities).update({ id: community_id }, { name: 'Night choir', icon_url: 'https://files.test/moon.png' });
  await waitForNames('Small world', 'Night choir');
  expect(shell.use(communityStore).find(community_id)?.icon).toContain('moon');
  await world.ben.from('community_members').delete().eq('id', id);
  await waitForNames('Small world');
});
