import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { done, failure } from '#core/values/serviceResult.ts';
import { group_messages } from '#local/backend/modules/direct/groups.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createDirectMessageApi } from '../messages/directMessageApi.ts';
import { createGroupConversations } from './groupConversations.ts';
import { createGroupOperations } from './groupOperations.ts';

const world = openSmallWorld();

test('friends talk in a group, each message arrives once, and whoever leaves it alone finds it unread', async () => {
  const { ada, ben } = smallPeople;
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const operations = createGroupOperations({ getClient: () => world.ada });
  const news = vi.fn(() => () => {});
  const [mine, theirs] = [
    createGroupConversations(operations),
    createGroupConversations(createGroupOperations({ getClient: () => world.ben }), news),
  ];
  const mend = world.trouble.refuse('rpc/group_dm_v1', 503);
  const stops = [mine.start(), theirs.start()];
  await mine.refresh();
  expect(mine.getSnapshot()).toMatchObject({ selected: null });
  mend();

  const create = () => operations.callGroupDm<{ id: string }>('create', null, { name: 'Walks', invitees: [ben.id] });
  const { id } = dataOf(await mine.perform(create));
  mine.select(id);
  const message = { conversationId: id, body: 'At nine?', clientMessageId: crypto.randomUUID() };
  const api = createDirectMessageApi(sampleBackend(world.ada));
  for (const _ of ['sent', 'sent again']) expect(await api.sendGroupMessage(message)).toMatchObject({ ok: true });
  await mine.refresh();
  expect(mine.getSnapshot().thread?.messages).toMatchObject([{ body: 'At nine?' }]);

  const [[onNews]] = news.mock.calls as unknown as [[() => void]];
  onNews();
  await vi.waitFor(() => expect(theirs.getSnapshot().groups).toMatchObject([{ name: 'Walks', unreadCount: 1 }]));
  theirs.select(id);
  await theirs.markVisible(id, world.db(group_messages).where()[0]!.id);
  expect(theirs.getSnapshot().groups).toMatchObject([{ unreadCount: 0 }]);
  for (const stop of stops) stop();
});

test('a group that rings is there soon after, also when its news could not be read', async () => {
  vi.useFakeTimers();
  const ringing = [{ id: 'walks' }];
  const groups = createGroupConversations({
    callGroupDm: async () => ({ ok: true, data: { enabled: true } }) as never,
    readGroupDmWorkspace: vi
      .fn()
      .mockResolvedValueOnce(failure('NETWORK'))
      .mockResolvedValue({ ok: true, data: ringing }),
  });
  const stop = groups.start();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(groups.getSnapshot().groups).toEqual(ringing);
  stop();
  vi.useRealTimers();
});

test('a group that is muted from the list is so there at once, also where the list itself doesn’t say it', async () => {
  const own = { mutedUntil: null as string | null };
  const groups = createGroupConversations({
    callGroupDm: async () => ({ ok: true, data: { enabled: true } }) as never,
    readGroupDmWorkspace: async operation =>
      ({ ok: true, data: operation === 'list' ? [{ id: 'walks' }] : { id: 'walks', ...own } }) as never,
  });
  await groups.refresh();
  await groups.perform(async () => {
    own.mutedUntil = '9999-12-31T23:59:59Z';
    return done;
  }, 'walks');
  expect(groups.getSnapshot().groups).toMatchObject([own]);
});
