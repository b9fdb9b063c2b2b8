import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { rpc, seed } from '#local/backend/core/module.ts';
import { exportsOf } from '#local/backend/core/moduleExports.ts';
import { int, time, uuid } from '#local/backend/core/schema.ts';
import { startBackend } from '#local/backend/core/startBackend.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { LEGACY_COMMUNITY_SELECT_COLUMNS } from '../records/communityRecord.ts';
import { listAllCurrentUserCommunities, listCurrentUserCommunitiesPage } from './communityListQuery.ts';

const procedure = 'rpc/list_current_user_communities_page_v1';
const world = openSmallWorld();

const messageOf = (error: unknown) => (error instanceof Error ? error.message : error);

test('gives every community once, whatever the size of the pages', async () => {
  for (let day = 1; day <= 4; day++) {
    foundCommunity(world.db, { owner_id: smallPeople.cem.id, name: `${day}`, created_at: `2026-01-0${day}T00:00:00Z` });
  }
  const names = [];
  let cursor = null;
  do {
    const { data, error } = await listCurrentUserCommunitiesPage(world.cem, { limit: 2, cursor });
    expect(error).toBeNull();
    names.push(data?.items.map(({ name }) => name));
    cursor = data?.nextCursor ?? null;
  } while (cursor);
  expect(names).toEqual([
    ['1', '2'],
    ['3', '4'],
  ]);
  const all = await listAllCurrentUserCommunities(world.cem);
  expect(all.data?.map(community => community.currentUserMembershipUserId)).toEqual(Array(4).fill(smallPeople.cem.id));
});

const id = (digit: number) => `${digit}0000000-0000-4000-8000-00000000000a`;
const row = (created_at: string, digit = 1, changes = {}) => ({ id: id(digit), created_at, name: 'x', ...changes });
const midnight = '2026-01-01T00:00:00';

test.each([
  ['one row too many', [row(`${midnight}Z`), row(`${midnight}Z`, 2), row(`${midnight}Z`, 3)], false],
  ['a repeated row', [row(`${midnight}Z`), row(`${midnight}Z`)], false],
  ['rows in the wrong order of microseconds', [row(`${midnight}.00002Z`, 2), row(`${midnight}.00001Z`)], false],
  ['rows in the right order of microseconds', [row(`${midnight}.00001Z`, 2), row(`${midnight}.00002Z`)], true],
  ['one time in two spellings, by id', [row(`${midnight}.5Z`), row(`${midnight}.500000+00:00`, 2)], true],
  ['a time that is none', [row('yesterday')], false],
  ['an id that is none', [row(`${midnight}Z`, 1, { id: '7' })], false],
  ['no list', { id: id(1) }, false],
])('a reply with %s', async (_, rows, isAccepted) => {
  const mend = world.trouble.refuse(procedure, 200, rows);
  const { data, error } = await listCurrentUserCommunitiesPage(world.ada, { limit: 1 });
  mend();
  expect(messageOf(error)).toBe(isAccepted ? null : 'COMMUNITY_PAGE_INVALID_RESPONSE');
  expect(data?.items.length).toBe(isAccepted ? 1 : undefined);
});

test.each([0, 101, 2.5])('a page of %d is refused before anybody is asked', async limit => {
  const before = world.countRequests('');
  const { error } = await listCurrentUserCommunitiesPage(world.ada, { limit });
  expect([messageOf(error), world.countRequests('')]).toEqual(['COMMUNITY_PAGE_INVALID', before]);
});

test('a backend whose communities have no kind yet is asked again for what it knows', async () => {
  const [email, password] = ['ada@example.test', 'correct horse'];
  const old = Object.fromEntries(LEGACY_COMMUNITY_SELECT_COLUMNS.split(', ').map(column => [column, 'old']));
  const page = { page_size: int, after_created_at: time.null, after_id: uuid.null };
  const backend = await startBackend({
    modules: exportsOf({
      people: seed(({ auth }) => void auth.create({ email, password })),
      list_current_user_communities_page_v1: rpc(page, () => [{ ...old, ...row(`${midnight}Z`) }]),
    }),
  });
  const client = createClient(backend.address, backend.publicKey, { auth: { autoRefreshToken: false } });
  await client.auth.signInWithPassword({ email, password });
  const { data } = await listAllCurrentUserCommunities(client);
  expect(data).toMatchObject([{ name: 'x', kind: 'text', bannerUrl: null, discoveryListed: false }]);
  await backend.stop();
});
