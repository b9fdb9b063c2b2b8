import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { audit_log } from '../communities/auditLog.ts';
import { community_members } from '../communities/communities.ts';
import { profile_privacy } from './privacyTable.ts';
import { profiles } from './profiles.ts';
import { legal_policy_versions } from './termsAcceptance.ts';

const world = openSmallWorld({ each: true });

type Who = 'ada' | 'ben' | 'cem' | 'dora';
const id = (who: Who) => smallPeople[who].id;
const ask = (from: Who, to: Who) => call(world[from], 'send_friend_request', { target_user_id: id(to) });
const answer = (who: Who, target_request_id: unknown, accept_request: boolean) =>
  call(world[who], 'respond_friend_request', { target_request_id, accept_request });
const follow = (from: Who, to: Who) => call(world[from], 'follow_user', { target_user_id: id(to) });

test('friendship takes a request and an answer from the other side', async () => {
  const request = await ask('ada', 'ben');
  expect(await ask('ben', 'ada')).toBe('FRIEND_REQUEST_EXISTS');
  expect(await answer('ada', request, true)).toContain('incoming friend requests');
  expect(await answer('ben', request, true)).toBe(true);
  expect(await ask('ben', 'ada')).toBe('ALREADY_FRIENDS');
  expect(await call(world.ada, 'list_friend_relationship_state', {})).toMatchObject({
    friends: [{ userId: id('ben'), mutualCommunityCount: 1 }],
    requests: [],
  });

  const declined = await ask('ada', 'cem');
  await answer('cem', declined, false);
  expect(await ask('ada', 'cem')).toBe('FRIEND_REQUEST_COOLDOWN');
});

test('wherever a request is answered, it is no news any more; one that was withdrawn never was', async () => {
  const news = async () => {
    const { data } = await world.ben.from('notifications').select('title, read_at').is('deleted_at', null);
    return data?.map(({ title, read_at }) => `${title}${read_at ? ' (read)' : ''}`);
  };
  await answer('ben', await ask('ada', 'ben'), true);
  const withdrawn = await ask('dora', 'ben');
  expect(await news()).toEqual(['Ada (read)', 'Dora']);
  await call(world.dora, 'cancel_friend_request', { target_request_id: withdrawn });
  expect(await news()).toEqual(['Ada (read)']);
});

test('a block ends what was there and keeps both apart', async () => {
  await answer('ben', await ask('ada', 'ben'), true);
  await follow('ben', 'ada');
  await call(world.ada, 'block_user', { target_user_id: id('ben') });
  expect(await call(world.ben, 'list_friend_relationship_state', {})).toMatchObject({ friends: [] });
  expect((await world.ben.from('user_follows').select('*')).data).toEqual([]);
  expect(await follow('ben', 'ada')).toBe('FOLLOW_BLOCKED');
  expect(await ask('ben', 'ada')).toBe('FRIEND_REQUEST_BLOCKED');

  const open = await ask('dora', 'ben');
  await call(world.dora, 'block_user', { target_user_id: id('ben') });
  expect(await answer('ben', open, true)).toContain('not found');
});

test('whoever has no community yet meets those whom most follow, but nobody whose profile is closed', async () => {
  for (const [from, to] of [
    ['ada', 'ben'],
    ['cem', 'ben'],
    ['ben', 'ada'],
    ['ben', 'cem'],
  ] as const)
    await follow(from, to);
  world.db(profile_privacy).update({ user_id: id('cem') }, { profile_visibility: 'friends' });
  world.db(community_members).delete({ user_id: id('dora') });
  const suggested = (await call(world.dora, 'list_friend_suggestions', {})) as { username: string }[];
  expect(suggested.map(({ username }) => username)).toEqual(['ben', 'ada']);
});

test('whoever was invited somewhere is first offered whoever invited them', async () => {
  const [{ id: invite }] = (await call(world.dora, 'create_community_invite', {
    target_community_id: small.community,
    target_max_uses: null,
    target_expires_at: null,
    target_campaign_label: null,
  })) as [{ id: string }];
  const names = async () =>
    ((await call(world.cem, 'list_friend_suggestions', {})) as { username: string }[]).map(({ username }) => username);
  world.db(community_members).insert({ community_id: small.community, user_id: id('cem') });
  expect((await names())[0]).toBe('ada');
  const accepted = { actor_id: id('cem'), action_type: 'invite_accept', target_type: 'invite', target_id: invite };
  world.db(audit_log).insert({ ...accepted, community_id: small.community });
  expect((await names())[0]).toBe('dora');
});

test('the name that an account was given is nobody’s choice until the first setup has shown it to them', async () => {
  const username = `ben.${id('ben').slice(0, 4)}`;
  world.db(profiles).update({ id: id('ben') }, { username });
  const setupRequired = async () =>
    ((await call(world.ben, 'get_my_public_handle_v1', {})) as { setupRequired: boolean }).setupRequired;
  expect(await setupRequired()).toBe(true);
  await call(world.ben, 'complete_current_user_onboarding', {
    target_profile: { displayName: 'Ben', username, statusText: '' },
    target_followed_user_ids: [],
    target_theme: 'light',
    target_start_choice: 'mentionFeed',
    target_invite_code: null,
  });
  expect(await setupRequired()).toBe(false);
});

test.each<[string, Who, boolean]>([
  ['everyone', 'cem', true],
  ['shared_communities', 'cem', false],
  ['shared_communities', 'ben', true],
  ['friends', 'ben', false],
  ['friends', 'ada', true],
])('a profile for %s opens for %s: %s', async (next_visibility, viewer, isOpen) => {
  const parts = [
    'online_status',
    'location',
    'timezone',
    'activity',
    'media',
    'communities',
    'friends',
    'follows',
    'audio',
  ];
  const shown = Object.fromEntries(parts.map(part => [`next_show_${part}`, part !== 'location']));
  world.db(profiles).update({ id: id('ada') }, { location: 'Somewhere' });
  expect(await call(world.ada, 'update_profile_privacy_v3', { next_visibility, ...shown })).toBe(true);
  const seen = await call(world[viewer], 'get_profile_domain_v1', { target_user_id: id('ada'), result_limit: 30 });
  const { can_view_profile, profile } = seen as { can_view_profile: boolean; profile?: { location: string | null } };
  expect(can_view_profile).toBe(isOpen);
  if (isOpen) expect(profile?.location).toBe(viewer === 'ada' ? 'Somewhere' : null);
});

test('others see a shared presence, and nothing of a hidden one', async () => {
  const appear = (target_session_id: string, target_status: string, share_presence: boolean) =>
    call(world.ada, 'set_my_presence_session', { target_session_id, target_status, share_presence });
  const seen = async () => (await world.ben.from('profiles').select('status').eq('id', id('ada'))).data![0]!.status;
  await appear('one', 'idle', true);
  await appear('two', 'online', true);
  expect(await seen()).toBe('online');
  await appear('two', 'online', false);
  expect(await seen()).toBe('idle');
  await call(world.ben, 'clear_my_presence_session', { target_session_id: 'one' });
  expect(await seen()).toBe('idle');
  await call(world.ada, 'clear_my_presence_session', { target_session_id: 'one' });
  expect(await seen()).toBe('offline');
});

test('who registered has agreed, until there are newer terms', async () => {
  const expected_user_id = id('ben');
  const status = async () => {
    const [row] = (await call(world.ben, 'get_current_legal_acceptance_status', { expected_user_id })) as Record<
      string,
      string
    >[];
    return [row!.current_terms_version, row!.accepted_terms_version, row!.source];
  };
  const accept = (expected_terms_version: string) =>
    call(world.ben, 'accept_current_legal_terms', {
      expected_terms_version,
      expected_privacy_version: '1',
      expected_user_id,
    });
  expect(await status()).toEqual(['1', '1', 'registration']);
  world.db(legal_policy_versions).insert({ policy_key: 'terms', current_version: '2' });
  expect(await status()).toEqual(['2', '1', 'registration']);
  expect(await accept('1')).toBe('LEGAL_VERSION_MISMATCH');
  await accept('2');
  expect(await status()).toEqual(['2', '2', 'reaccept']);
  expect(world.db(profiles).get(id('ben'))?.accepted_terms_version).toBe('2');
  expect(world.db(profiles).get(id('ada'))?.accepted_terms_version).toBe('1');
});

test('others read of a profile what everybody may know, and blocked people no more than a name', async () => {
  const { ada, ben } = world;
  world.db(profiles).update({ id: id('ada') }, { bio: 'Likes engines', location: 'London' });
  const read = async (who: Who, column = 'bio') =>
    (await world[who].from('profiles').select(`display_name, ${column}`).eq('id', id('ada'))).data;
  expect(await read('ada')).toEqual([{ display_name: 'Ada', bio: 'Likes engines' }]);
  expect(await read('ben')).toEqual([{ display_name: 'Ada', bio: null }]);
  expect((await ben.from('profiles').select('id').eq('location', 'London')).data).toEqual([]);

  const heard = new Promise<object>(done => {
    const channel = ben.channel('profiles', { config: { postgres_changes_options: { wait: true } } });
    channel.on('postgres_changes', { event: 'UPDATE', schema: 'public', table: 'profiles' }, ({ new: row }) =>
      done(row),
    );
    channel.subscribe(state => {
      if (state === 'SUBSCRIBED') world.db(profiles).update({ id: id('ada') }, { display_name: 'Ada L.' });
    });
  });
  expect(await heard).toMatchObject({ display_name: 'Ada L.', bio: null, accepted_terms_version: null });

  for (const who of ['ben', 'cem'] as const) await call(ada, 'block_user', { target_user_id: id(who) });
  world.db(profiles).update({ id: id('ada') }, { status: 'online' });
  // Ben still meets her in a community, Cem nowhere.
  expect(await read('ben', 'status')).toEqual([{ display_name: 'Ada L.', status: null }]);
  expect(await read('cem')).toEqual([]);
  expect((await ada.from('profiles').select('display_name').eq('id', id('cem'))).data).toEqual([
    { display_name: 'Cem' },
  ]);
});

test.each([
  [{ display_name: '' }, '23514'],
  [{ display_name: 'a'.repeat(100_000) }, '23514'],
  [{ avatar_url: 'javascript:alert(1)' }, '23514'],
  [{ avatar_url: 'file://elsewhere.example/a.png' }, '23514'],
  [{ cover_url: 'https://elsewhere.example/a.png' }, '42501'],
  [{ username: 'BEN' }, '23514'],
  [{ username: 'somebody' }, '42501'],
  [{ accepted_terms_version: '9' }, '42501'],
  [{ display_name: 'Ada L.', friend_request_privacy: 'nobody' }, undefined],
])('writing %j into one’s own profile gives %s', async (changes, code) => {
  const { error } = await world.ada.from('profiles').update(changes).eq('id', id('ada'));
  expect(error?.code).toBe(code);
});
