/*
 * Checks the mention client mostly against a small sample world, and the keyboard reducer of its
 * list. Requests are counted before and after, which shows that repeated searches share one answer
 * and that the handles of several messages travel together. A stubbed client supplies the rows for
 * the order of candidates, and a refused request shows that failed lookups are tried again.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createMentionClient } from './mentionClient.ts';
import { createMentionIdentityCache } from './mentionIdentityCache.ts';
import { reduceMentionKeyboard } from './reduceMentionKeyboard.ts';

const world = openSmallWorld();

/**
 * A new identity cache for each client keeps tests apart. It is returned along with the client's
 * methods, so a test can look at what a lookup has left there.
 */
function open(client: SupabaseClient) {
  const identities = createMentionIdentityCache();
  return { ...createMentionClient({ ...sampleBackend(client), identities }), identities };
}

const context = { communityId: small.community, channelId: small.general, surface: 'public' } as const;

test('finds whom the writer may mean, and asks once', async () => {
  const { searchMentionCandidates } = open(world.ada);
  const find = () => searchMentionCandidates('B', context);
  const before = world.countRequests('rpc/search_mention_candidates_v1');
  expect(await find()).toEqual([
    { userId: smallPeople.ben.id, handle: 'ben', displayName: 'Ben', rank: 2, noteCode: null },
  ]);
  // With the search above, these make three searches for one request.
  expect(await find()).toEqual(await find());
  // An underscore can't come first and 25 characters are one too many, so neither search reaches
  // the backend and the count below stays at one.
  expect(await searchMentionCandidates('_b', context)).toEqual([]);
  expect(await searchMentionCandidates('b'.repeat(25), context)).toEqual([]);
  expect(world.countRequests('rpc/search_mention_candidates_v1')).toBe(before + 1);
});

// Zoe and Cleo share rank 2 and are ordered by handle. Anna has no rank and gets 3, and the row
// with an empty handle is dropped.
test('friends come before members, and members before anybody else', async () => {
  const rows = [
    { user_id: '1', handle: 'zoe', rank: 2 },
    { user_id: '2', handle: 'anna' },
    { user_id: '3', handle: 'mia', rank: 1, display_name: 'Mia', note_code: 'MUTED' },
    { user_id: '4', handle: 'cleo', rank: 2 },
    { user_id: '5', handle: '' },
  ];
  const { searchMentionCandidates } = open({ rpc: async () => ({ data: rows }) } as unknown as SupabaseClient);
  const found = await searchMentionCandidates('a', context);
  expect(found.map(({ handle, rank }) => `${handle} ${rank}`)).toEqual(['mia 1', 'cleo 2', 'zoe 2', 'anna 3']);
  expect(found.map(({ displayName, noteCode }) => [displayName, noteCode])).toContainEqual(['Mia', 'MUTED']);
});

test('the people named on a screen are looked up together, and those that failed again', async () => {
  const { resolveMentionHandles, identities } = open(world.dora);
  const heard: string[] = [];
  identities.subscribe(userId => void heard.push(userId));
  const before = world.countRequests('rpc/resolve_mention_handles_v1');
  const screen = ['@Ada and @ben', 'Thanks @ada', '`@cem` no', 'nobody'];
  // Refuses the procedure until the function it returns is called.
  const mend = world.trouble.refuse('rpc/resolve_mention_handles_v1', 503);
  await Promise.all(screen.map(resolveMentionHandles));
  expect(identities.findByHandle('ada')).toBeUndefined();
  mend();
  // The same texts once more: since the failed answers weren't kept, the handles are asked for
  // again.
  await Promise.all(screen.map(resolveMentionHandles));
  await resolveMentionHandles('@ada again');
  expect(world.countRequests('rpc/resolve_mention_handles_v1')).toBe(before + 2);
  // Ada is named twice, in different case, yet the listener hears of her once, because both
  // spellings lead to one lookup.
  expect(heard).toEqual([smallPeople.ada.id, smallPeople.ben.id]);
  expect(identities.findByHandle('ada')).toMatchObject({ displayName: 'Ada', accountState: 'ACTIVE' });
});

test('saves who may call somebody', async () => {
  const wishes = ['following_friends', true, false] as const;
  expect(await open(world.ben).setMentionNotificationPreferences(...wishes)).toMatchObject({ ok: true });
  // The same wishes come back as a failure for this client, and not as a thrown error.
  expect(await open(world.nobody).setMentionNotificationPreferences(...wishes)).toMatchObject({ ok: false });
});

// With three people the arrows wrap around at both ends: up from 0 leads to 2, down from 2 leads
// to 0. Escape also sets the index back to 0.
test.each([
  ['ArrowUp', 0, { open: true, index: 2, action: 'move' }],
  ['ArrowDown', 2, { open: true, index: 0, action: 'move' }],
  ['Tab', 1, { open: false, index: 1, action: 'select' }],
  ['Escape', 1, { open: false, index: 0, action: 'close' }],
  ['a', 1, { open: true, index: 1, action: 'none' }],
])('%s at %i of three', (key, index, next) => {
  expect(reduceMentionKeyboard(key, { open: true, index, count: 3 })).toEqual(next);
  // With an empty list no key does anything, so Tab, Enter and Escape are not taken for a choice
  // or a closing.
  expect(reduceMentionKeyboard(key, { open: true, index, count: 0 })).toEqual({ open: true, index, action: 'none' });
});
