import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPeopleSearchService } from './peopleSearchService.ts';

const world = openSmallWorld();

const ben = { userId: smallPeople.ben.id };

test('finds people whom one shares nothing with, and asks once for what is the same', async () => {
  const search = createPeopleSearchService(ben, sampleBackend(world.ben));
  const before = world.countRequests('rpc/search_people_by_identity');
  const [found, again] = await Promise.all([search.searchByIdentity(' ce '), search.searchByIdentity('@CE')]);
  expect(found).toMatchObject({ data: [{ userId: smallPeople.cem.id, displayName: 'Cem', isFriend: false }] });
  expect(again).toEqual(found);
  expect(world.countRequests('rpc/search_people_by_identity') - before).toBe(1);
  expect(await search.searchByIdentity(' b ')).toMatchObject({ error: { code: 'INVALID_INPUT' } });
  expect(await search.lookupByUsername('@Cem')).toMatchObject({ data: [{ username: 'cem' }] });
  expect(await search.lookupByUsername('ben')).toEqual({ ok: true, data: [] });
  expect(await search.lookupByUsername('nobody')).toEqual({ ok: true, data: [] });
});

test('whoever has just this username is found, however many others begin with it', async () => {
  const usernames = [...Array.from({ length: 25 }, (_, at) => `lea${at}`), 'lea'];
  for (const username of usernames) {
    world.db(profiles).insert({ id: crypto.randomUUID(), username, display_name: 'Lea' });
  }
  const found = await createPeopleSearchService(ben, sampleBackend(world.ben)).searchByIdentity('lea');
  expect(found).toMatchObject({ data: expect.arrayContaining([expect.objectContaining({ username: 'lea' })]) });
});

const person = (name: keyof typeof smallPeople, changes = {}) => ({
  user_id: smallPeople[name].id,
  username: name,
  display_name: name,
  avatar_url: null,
  friend_request_allowed: true,
  is_friend: false,
  ...changes,
});
const unavailable = 'UNAVAILABLE';

test.each([
  ['oneself and whoever came before', [person('ben'), person('ada'), person('ada', { username: 'other' })], ['ada']],
  ['one row that isn’t whole', [person('ada'), person('cem', { display_name: ' ' })], unavailable],
  ['more than there can be', Array.from({ length: 21 }, () => person('ada')), unavailable],
  ['something else', { rows: [] }, unavailable],
])('doesn’t show %s', async (_, data, expected) => {
  const client = { rpc: async () => ({ data, error: null }) } as unknown as SupabaseClient;
  const answer = await createPeopleSearchService(ben, sampleBackend(client)).searchByIdentity('someone');
  expect(answer.ok ? answer.data.map(({ username }) => username) : answer.error.code).toEqual(expected);
});
