import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { user_blocks } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { withJoinPolicies } from './backend/withJoinPolicies.ts';
import { createCommunityDiscoveryService } from './communityDiscoveryService.ts';
import { type DiscoveryRow, mapDiscoveryRow } from './discoveryCommunity.ts';

const world = openSmallWorld({ each: true });

const change = (changes: object) => world.db(communities).update({ id: small.community }, changes);
const open = (name: keyof typeof smallPeople, patience?: number) => {
  const backend = sampleBackend(world[name]);
  return { ...createCommunityDiscoveryService(backend, patience), backend };
};

test('a manager lists a community, and others find it and join', async () => {
  expect(await open('ben').setDiscoveryListing(small.community, true)).toMatchObject({
    error: { code: 'PERMISSION_DENIED' },
  });
  await open('ada').setDiscoveryListing(small.community, true, { category: 'music' });
  const cem = open('cem');
  const search = (query: string, category: 'music' | 'work') =>
    cem.listPublicCommunities(smallPeople.cem.id, { query, category });
  expect(await search(' SMALL ', 'music')).toMatchObject({
    ok: true,
    data: [{ name: 'Small world', description: '', icon: 'SM', memberCount: 3, category: 'music', isMember: false }],
  });
  expect(await search('small', 'work')).toEqual({ ok: true, data: [] });
  expect(await cem.joinFromSearch(small.community)).toEqual({ ok: true, data: 'joined' });
  expect(await cem.joinFromSearch(small.community)).toEqual({ ok: true, data: 'already_member' });
});

test('where the listing doesn’t say that people have to ask, the community does', async () => {
  change({ discovery_join_policy: 'request' });
  const listed = [{ id: small.community }] as DiscoveryRow[];
  expect(await withJoinPolicies(world.cem, listed)).toMatchObject([{ discovery_join_policy: 'request' }]);
});

test('after joining, the members are read afresh', async () => {
  const { backend, joinFromSearch } = open('cem');
  const readMembers = vi.fn(async () => []);
  const read = () => backend.requests.share(`community-members:${small.community}`, 15_000, readMembers);
  await read();
  await joinFromSearch(small.community);
  await read();
  expect(readMembers).toHaveBeenCalledTimes(2);
});

test.each([
  [{ discovery_listed: true, rules_enabled: true }, { error: { code: 'RULES_ACCEPTANCE_REQUIRED' } }],
  [
    { discovery_listed: true, discovery_join_policy: 'request' },
    { ok: true, data: 'requested' },
  ],
  [{ discovery_join_policy: 'request' }, { ok: true, data: 'requested' }],
  [{ rules_enabled: true }, { error: { code: 'RULES_ACCEPTANCE_REQUIRED' } }],
  [{}, { ok: true, data: 'joined' }],
  [{ visibility: 'private' }, { ok: true, data: 'requested' }],
  [{ visibility: 'secret' }, { error: { code: 'PRIVATE_COMMUNITY_INVITE_REQUIRED' } }],
])('joining a community with %j', async (changes, answer) => {
  change(changes);
  expect(await open('cem').joinFromSearch(small.community)).toMatchObject(answer);
});

test('whoever is blocked by the owner isn’t told so, in Discover or outside', async () => {
  world.db(user_blocks).insert({ blocker_id: smallPeople.ada.id, blocked_id: smallPeople.cem.id });
  for (const discovery_listed of [true, false]) {
    change({ discovery_listed });
    expect(await open('cem').joinFromSearch(small.community)).toMatchObject({ error: { code: 'JOIN_NOT_ALLOWED' } });
  }
});

test('a community that can’t take anybody in yet says so', async () => {
  const message = 'DISCOVERY_DEFAULT_ROLE_MISSING';
  world.trouble.refuse('rpc/join_or_request_discovery_community', 400, { message });
  expect(await open('cem').joinFromSearch(small.community)).toMatchObject({ error: { code: 'INVITE_UNAVAILABLE' } });
});

test('says why nothing can be listed', async () => {
  const route = 'rpc/list_public_discovery_communities';
  const codeOf = async (answer: ReturnType<ReturnType<typeof open>['listPublicCommunities']>) => {
    const result = await answer;
    return result.ok ? 'ok' : result.error.code;
  };
  const service = open('cem');
  expect(await codeOf(service.listPublicCommunities(smallPeople.ada.id))).toBe('ACCOUNT_CHANGED');
  for (const [status, body, code] of [
    [401, { message: 'no' }, 'UNAUTHORIZED'],
    [403, { message: 'no' }, 'FORBIDDEN'],
    [500, { code: '57014', message: 'canceled' }, 'TIMEOUT'],
    [503, { message: 'no' }, 'UNAVAILABLE'],
    [200, { rows: [] }, 'INVALID_RESPONSE'],
  ] as const) {
    const mend = world.trouble.refuse(route, status, body);
    expect(await codeOf(service.listPublicCommunities())).toBe(code);
    mend();
  }
  const goOn = world.trouble.hold(route);
  const listing = service.listPublicCommunities();
  await vi.waitFor(() => expect(world.countRequests(route)).toBe(6));
  await world.cem.auth.signInWithPassword(smallPeople.ada);
  goOn();
  expect(await codeOf(listing)).toBe('ACCOUNT_CHANGED');
  const mend = world.trouble.hold(route);
  expect(await codeOf(open('cem', 50).listPublicCommunities())).toBe('TIMEOUT');
  mend();
});

test('shows nothing while the service’s operators have turned Discovery off', async () => {
  emergencyKillSwitches.applyRemoteConfig({ disableDiscovery: true });
  expect(await open('cem').listPublicCommunities()).toMatchObject({ error: { code: 'FEATURE_PAUSED' } });
  emergencyKillSwitches.clearRemoteConfig();
  expect(await open('cem').listPublicCommunities()).toMatchObject({ ok: true });
});

test('reads incomplete rows as something that can be shown', () => {
  const row = { id: '1', name: 'éa b', accent_color: '#007571', description: null, icon_url: null };
  const rest = { banner_url: null, member_count: '12', category: 'cooking', join_policy: 'request', is_member: 'yes' };
  expect(mapDiscoveryRow({ ...row, ...rest })).toEqual({
    id: '1',
    name: 'éa b',
    accentColor: '#007571',
    description: '',
    icon: 'ÉA',
    memberCount: 12,
    visibility: 'public',
    category: 'work',
    joinPolicy: 'request',
    isMember: false,
  });
});
