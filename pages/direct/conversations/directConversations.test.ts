import { afterEach, expect, test, vi } from 'vitest';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { createStore } from '#core/state/store.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { direct_conversations, direct_messages } from '#local/backend/modules/direct/conversations.ts';
import { openConversation } from '#local/backend/modules/direct/inbox.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { messageCards } from '#notifications/toasts/messageCards.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { groupConversations } from '../groups/groupConversations.ts';
import type { DirectConversation } from '../records/directConversation.ts';
import { announceUnread } from './announceUnread.ts';
import { createDirectConversations, directConversations } from './directConversations.ts';

const world = openSmallWorld();
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('the list knows what waits to be read, also after a lost connection, and says when there is more', async () => {
  world.db(friendships).insert(friendshipOf(smallPeople.ada.id, smallPeople.ben.id));
  const target_conversation_id = await call(world.ada, 'create_direct_conversation', {
    other_user_id: smallPeople.ben.id,
  });
  const say = (message_body: string) => {
    const message = { message_body, target_client_message_id: crypto.randomUUID() };
    return call(world.ada, 'send_direct_message_v3', { target_conversation_id, ...message });
  };
  await say('This waited');
  const onUnread = vi.fn();
  const conversations = createDirectConversations({ getClient: () => world.ben, userId: smallPeople.ben.id, onUnread });
  const stop = conversations.start();
  const shows = (unreadCount: number, lastMessagePreview: string) =>
    vi.waitFor(
      () =>
        expect(conversations.getSnapshot()).toMatchObject([
          { participantName: 'Ada', unreadCount, lastMessagePreview, acceptanceState: 'accepted' },
        ]),
      5_000,
    );
  await shows(1, 'This waited');
  expect(onUnread).not.toHaveBeenCalled();
  await say('Hello Ben');
  await shows(2, 'Hello Ben');
  await call(world.ben, 'mark_direct_conversation_read', { target_conversation_id });
  await shows(0, 'Hello Ben');
  world.trouble.closeChannels();
  const last = await say('Still there?');
  await shows(1, 'Still there?');
  const { id: target_message_id } = last as { id: string };
  await call(world.ada, 'edit_direct_message', { target_message_id, message_body: 'Are you there?' });
  await shows(1, 'Are you there?');
  await call(world.ada, 'delete_direct_message', { target_message_id });
  await shows(0, 'Hello Ben');
  expect(onUnread.mock.calls.map(([{ lastMessagePreview }]) => lastMessagePreview)).toEqual([
    'Hello Ben',
    'Still there?',
  ]);

  stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});

test('whoever has knocked learns of the answer, also when nobody has the conversation open', async () => {
  const { ada, cem } = smallPeople;
  const target_conversation_id = openConversation(world.db, cem.id, ada.id);
  const needs = { getClient: () => world.cem, userId: cem.id, onUnread: vi.fn() };
  const conversations = createDirectConversations(needs);
  const stop = conversations.start();
  const shows = (peerAcceptanceState: string) =>
    vi.waitFor(() => expect(conversations.getSnapshot()).toMatchObject([{ peerAcceptanceState }]));
  await shows('pending');
  await call(world.ada, 'accept_direct_message_request', { target_conversation_id });
  await shows('accepted');
  stop();
});

test('somebody who takes another name has it in the list too', async () => {
  const { ben, cem } = smallPeople;
  openConversation(world.db, ben.id, cem.id);
  const needs = { getClient: () => world.ben, userId: ben.id, onUnread: vi.fn() };
  const conversations = createDirectConversations(needs);
  const stop = conversations.start();
  const namesCem = (participantName: string) =>
    vi.waitFor(() => {
      const found = conversations.getSnapshot().find(({ participantUserId }) => participantUserId === cem.id);
      expect(found).toMatchObject({ participantName });
    });
  await namesCem('Cem');
  world.db(profiles).update({ id: cem.id }, { display_name: 'Cem Kaya' });
  await namesCem('Cem Kaya');
  stop();
});

test('somebody with many conversations has all of them at hand, also when news came while they were read', async () => {
  const { cem, dora } = smallPeople;
  for (let count = 0; count < 60; count += 1) openConversation(world.db, cem.id, dora.id);
  const needs = { getClient: () => world.dora, userId: dora.id, onUnread: vi.fn() };
  const conversations = createDirectConversations(needs);
  const first = conversations.refresh();
  void conversations.refresh();
  expect(dataOf(await first)).toHaveLength(60);
});

test('an old conversation opens and stays there, also where the backend lists no more than the latest fifty', async () => {
  const { ben, cem, dora } = smallPeople;
  const id = openConversation(world.db, ben.id, dora.id);
  world.db(direct_conversations).update({ id }, { updated_at: '2020-01-01T00:00:00Z' });
  for (let count = 0; count < 60; count += 1) openConversation(world.db, cem.id, dora.id);
  const ask = world.dora.rpc.bind(world.dora);
  const cut = (name: string, args?: object) =>
    ask(name, name === 'list_direct_conversations' ? { result_limit: 50 } : args);
  const rpc = vi.spyOn(world.dora, 'rpc').mockImplementation(cut as never);
  const needs = { getClient: () => world.dora, userId: dora.id, onUnread: vi.fn() };
  const { refresh, getSnapshot } = createDirectConversations(needs);
  const find = () => getSnapshot().find(one => one.id === id);
  await refresh();
  expect(find()).toBeUndefined();
  const mend = world.trouble.refuse('GET /rest/v1/direct_messages', 500);
  expect(await refresh(id)).toMatchObject({ ok: false });
  mend();
  await refresh(id);
  expect(find()).toMatchObject({ participantName: 'Ben', acceptanceState: 'pending' });
  await refresh(getSnapshot()[0]!.id);
  expect(find()).toBeDefined();
  rpc.mockRestore();
});

test.each(['hears', 'misses'])(
  'an old one of many conversations is read here too once it is read on another device: %s it',
  async how => {
    const { ben, cem, dora } = smallPeople;
    for (let count = 0; count < 60; count += 1) openConversation(world.db, cem.id, dora.id);
    const conversation_id = openConversation(world.db, ben.id, dora.id);
    const created_at = '2020-01-01T00:00:00Z';
    world.db(direct_messages).insert({ conversation_id, author_id: ben.id, body: 'Long ago', created_at });
    world.db(direct_conversations).update({ id: conversation_id }, { updated_at: created_at });
    const needs = { getClient: () => world.dora, userId: dora.id, onUnread: vi.fn() };
    const conversations = createDirectConversations(needs);
    const stop = conversations.start();
    const shows = (unreadCount: number) =>
      vi.waitFor(() => {
        const found = conversations.getSnapshot().find(({ id }) => id === conversation_id);
        expect(found).toMatchObject({ unreadCount });
      }, 5_000);
    await shows(1);
    if (how === 'misses') world.trouble.closeChannels();
    await call(world.dora, 'mark_direct_conversation_read', { target_conversation_id: conversation_id });
    await shows(0);
    stop();
  },
);

test('a group is no conversation of two, also where the backend lists it as one', async () => {
  const { ben, cem, dora } = smallPeople;
  for (const { id } of [ben, cem]) openConversation(world.db, id, dora.id);
  const client = vi.spyOn(serviceBackend, 'getClient').mockReturnValue(world.dora);
  const state = createStore<{ groups?: { id: string }[] }>({});
  const features = [{ name: 'groups', provides: [standIn(groupConversations, state)] }];
  const conversations = createShell({ features, userId: dora.id, report: vi.fn() }).use(directConversations);
  const [boat, ...others] = dataOf(await conversations.refresh());
  expect(conversations.getSnapshot()).toContainEqual(boat);
  state.set({ groups: [{ id: boat!.id }] });
  expect(conversations.getSnapshot()).toEqual(others);
  client.mockRestore();
});

test.each([
  [null, 1],
  ['2999-01-01T00:00:00Z', 0],
])(
  'a group that a backend lists as a conversation, muted until %s, is told of %i times',
  async (mutedUntil, notices) => {
    const { ben, cem } = smallPeople;
    const id = openConversation(world.db, cem.id, ben.id);
    const client = vi.spyOn(serviceBackend, 'getClient').mockReturnValue(world.ben);
    const showNotification = vi.fn(async () => ({ ok: true }));
    vi.stubGlobal('window', { zuvanDesktop: { showNotification } });
    vi.spyOn(featureFlagService, 'isEnabled').mockReturnValue(false);
    const features = [
      { name: 'groups', provides: [standIn(groupConversations, createStore({ groups: [{ id, mutedUntil }] }))] },
    ];
    const conversations = createShell({ features, userId: ben.id, report: vi.fn() }).use(directConversations);
    await conversations.refresh();
    const message = { message_body: 'Anybody here?', target_client_message_id: crypto.randomUUID() };
    await call(world.cem, 'send_direct_message_v3', { target_conversation_id: id, ...message });
    await conversations.refresh();
    await conversations.refresh();
    expect(showNotification).toHaveBeenCalledTimes(notices);
    client.mockRestore();
  },
);

test('the list is there also where the network lets no live connection through', async () => {
  const isActive = vi.spyOn(emergencyKillSwitches, 'isActive').mockImplementation(name => name === 'disableRealtime');
  const needs = { getClient: () => world.dora, userId: smallPeople.dora.id, onUnread: vi.fn() };
  const conversations = createDirectConversations(needs);
  const stop = conversations.start();
  expect(conversations.reading.getSnapshot()).toBe('waiting');
  await vi.waitFor(() => expect(conversations.getSnapshot()).not.toEqual([]), 5_000);
  expect(conversations.reading.getSnapshot()).toBe('done');
  stop();
  isActive.mockRestore();
});

test('a reading that fails when the next has begun is no failure', async () => {
  const needs = { getClient: () => world.dora, userId: smallPeople.dora.id, onUnread: vi.fn() };
  const { reading, refresh } = createDirectConversations(needs);
  const told: string[] = [];
  reading.subscribe(reading => told.push(reading));
  vi.spyOn(world.dora, 'rpc').mockResolvedValueOnce({ data: null, error: new Error('down') } as never);
  const answers = await Promise.all([refresh(), refresh()]);
  expect(answers).toMatchObject([{ ok: true }, { ok: true }]);
  expect(told).toEqual(['done']);
});

test('a list that could not be read is there soon after', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  const read = vi.spyOn(world.dora, 'rpc');
  const mend = world.trouble.refuse('rpc/list_direct_conversations', 503);
  const needs = { getClient: () => world.dora, userId: smallPeople.dora.id, onUnread: vi.fn() };
  const conversations = createDirectConversations(needs);
  const stop = conversations.start();
  await vi.waitFor(() => expect(read).toHaveBeenCalled(), 5_000);
  await read.mock.results[0]!.value;
  mend();
  await vi.advanceTimersByTimeAsync(10_000);
  await vi.waitFor(() => expect(conversations.getSnapshot()).not.toEqual([]));
  stop();
});

test.each([
  ['somewhere else', {}, 1],
  ['while its end is on screen', { isReading: true }, 0],
  ['while it is muted', { mutedUntil: '2999-01-01T00:00:00Z' }, 0],
  ['where cards tell of it', { hasCards: true }, 0],
  ['where a small window tells of it', { hasSmallWindow: true }, 0],
])('a message %s: %j gives %i notices', async (_, situation: Situation, notices) => {
  const { isReading, hasCards = false, hasSmallWindow = false, ...changes } = situation;
  const showNotification = vi.fn(async () => ({ ok: true }));
  vi.stubGlobal('window', { zuvanDesktop: { showNotification } });
  vi.spyOn(featureFlagService, 'isEnabled').mockReturnValue(hasCards);
  const provides = [provide(messageCards, async () => hasSmallWindow)];
  const shell = createShell({ userId: 'ben', features: [{ name: 'companion', provides }], report: vi.fn() });
  const id = crypto.randomUUID();
  if (isReading) shell.attention.show(`dm:${id}`, true);
  await announceUnread(shell, { id, updatedAt: '2026', ...changes } as DirectConversation);
  expect(showNotification).toHaveBeenCalledTimes(notices);
});

interface Situation {
  isReading?: boolean;
  hasCards?: boolean;
  hasSmallWindow?: boolean;
  mutedUntil?: string;
}

test('a request stays a request when nobody can say who has accepted whom', async () => {
  const { cem, dora } = smallPeople;
  openConversation(world.db, cem.id, dora.id);
  const needs = { getClient: () => world.dora, userId: dora.id, onUnread: vi.fn() };
  const conversations = createDirectConversations(needs);
  const state = () =>
    conversations.getSnapshot().find(({ participantUserId }) => participantUserId === cem.id)?.acceptanceState;
  await conversations.refresh();
  expect(state()).toBe('pending');
  const mend = world.trouble.refuse('GET /rest/v1/direct_conversation_participants', 500);
  expect(await conversations.refresh()).toMatchObject({ ok: false });
  expect([state(), conversations.reading.getSnapshot()]).toEqual(['pending', 'stale']);
  mend();
});
