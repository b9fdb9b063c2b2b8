import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { attachments } from '../chat/attachments.ts';
import { messages } from '../chat/messages.ts';
import { community_event_rsvps, community_events } from '../communities/events.ts';
import { notifications } from '../notifications/notifications.ts';
import { profile_privacy } from './privacyTable.ts';
import { profile_badges } from './profileBadges.ts';
import { profiles } from './profiles.ts';
import { user_follows } from './relations.ts';

const world = openSmallWorld({ each: true });

type Who = keyof typeof smallPeople;
const id = (who: Who) => smallPeople[who].id;
const contextOf = (who: Who, viewer: Who) =>
  call(world[viewer], 'get_profile_screen_context', { target_user_id: id(who) });
const closeTo = (who: Who) => world.db(profile_privacy).update({ user_id: id(who) }, { profile_visibility: 'friends' });

test('whoever is let into a closed profile sees its posts, until they leave or are removed', async () => {
  const change = (action: string) =>
    call(world.ben, 'set_my_private_profile_follow_request', { target_user_id: id('ada'), action });
  const answer = (approve: boolean) =>
    call(world.ada, 'respond_my_private_profile_follow_request', { requester: id('ben'), approve });
  const domain = () => call(world.ben, 'get_profile_domain_v1', { target_user_id: id('ada'), result_limit: 5 });
  expect(await contextOf('ada', 'ben')).toMatchObject({ state: 'visible' });
  expect(await change('send')).toBe(false);

  closeTo('ada');
  expect(await contextOf('ada', 'ben')).toMatchObject({ state: 'private', followRequest: 'available' });
  expect(await change('send')).toBe(true);
  expect(await contextOf('ada', 'ben')).toMatchObject({ followRequest: 'pending', approvedPosts: false });
  expect(await call(world.ada, 'list_my_private_profile_follow_requests', {})).toMatchObject([{ handle: 'ben' }]);
  expect(await answer(false)).toBe(true);
  expect(await answer(true)).toBe(false);

  await change('send');
  expect(await answer(true)).toBe(true);
  expect(await contextOf('ada', 'ben')).toMatchObject({
    followRequest: 'approved',
    approvedPosts: true,
    approvedMedia: true,
  });
  expect(await domain()).toMatchObject({ can_view_profile: true });
  await call(world.ada, 'remove_my_profile_follower', { target_user_id: id('ben') });
  expect(await domain()).toEqual({ can_view_profile: false });
  expect(await contextOf('ada', 'ben')).toMatchObject({ followRequest: 'available' });
});

test('people who fell out learn nothing of each other, and muted ones send no notices', async () => {
  await call(world.ada, 'set_my_profile_mute', { target_user_id: id('ben'), muted: true });
  await call(world.ben, 'follow_user', { target_user_id: id('ada') });
  await call(world.dora, 'follow_user', { target_user_id: id('ada') });
  expect(world.db(notifications).where({ recipient_id: id('ada') })).toMatchObject([{ actor_id: id('dora') }]);

  await call(world.ada, 'block_user', { target_user_id: id('ben') });
  expect(await contextOf('ben', 'ada')).toEqual({ state: 'blocked' });
  expect(await contextOf('ada', 'ben')).toEqual({ state: 'unavailable' });
  expect(await call(world.ben, 'read_public_profile_card_v1', { p_user_id: id('ada') })).toEqual([]);
});

test('connections come by 25, go on after somebody was removed, and are hidden with their settings', async () => {
  const list = (args: object = {}) =>
    call(world.ben, 'list_profile_screen_connections', {
      target_user_id: id('ada'),
      relationship: 'followers',
      ...args,
    }) as Promise<{ user_id: string; display_name: string; is_following: boolean }[]>;
  for (let at = 10; at < 40; at += 1) {
    const follower = crypto.randomUUID();
    world.db(profiles).insert({ id: follower, username: `fan${at}`, display_name: `Fan ${at}` });
    world.db(user_follows).insert({ follower_id: follower, followed_id: id('ada') });
  }
  const first = await list();
  expect(first).toHaveLength(25);
  const last = first.at(-1)!;
  world.db(user_follows).delete({ follower_id: last.user_id });
  expect((await list({ after_user_id: last.user_id })).map(row => row.display_name)).toEqual(
    [35, 36, 37, 38, 39].map(at => `Fan ${at}`),
  );
  expect(await list({ search_term: '@FAN12' })).toMatchObject([{ display_name: 'Fan 12', is_following: false }]);
  world.db(profile_privacy).update({ user_id: id('ada') }, { show_follows: false });
  expect(await list()).toEqual([]);
});

test('three badges stand beside the name, and an old window changes nothing', async () => {
  const codes = ['helpful', 'good_host', 'first_answers', 'plan_pro'];
  for (const badge_code of codes) world.db(profile_badges).insert({ user_id: id('ada'), id: badge_code, badge_code });
  const read = (viewer: Who) => call(world[viewer], 'read_profile_badges_v1', { p_user_id: id('ada') });
  const choose = (p_badge_ids: string[], p_expected_revision: number) =>
    call(world.ada, 'update_my_badge_showcase_v1', { p_badge_ids, p_expected_revision });
  expect(await choose(codes, 0)).toEqual({ ok: false, code: 'SHOWCASE_FULL' });
  expect(await choose(codes.slice(0, 3), 0)).toMatchObject({ ok: true, revision: 1 });
  expect(await choose([], 0)).toEqual({ ok: false, code: 'STALE_REVISION' });
  expect(await call(world.ada, 'pin_my_profile_badge_v1', { p_badge_id: 'plan_pro' })).toMatchObject({
    code: 'SHOWCASE_FULL',
  });
  const hidden = { p_badge_id: 'helpful', p_visible: false, p_expected_revision: 1 };
  expect(await call(world.ada, 'set_my_badge_visibility_v1', hidden)).toMatchObject({ ok: true, revision: 2 });
  const seen = (await read('ben')) as { badges: object[]; showcase: object[]; available: object[] };
  expect([seen.badges.length, seen.showcase.length, seen.available]).toEqual([3, 2, []]);
  for (const wrong of [['helpful'], ['good_host', 'good_host'], ['league_place_1']]) {
    expect(await choose(wrong, 2)).toEqual({ ok: false, code: 'BADGE_UNAVAILABLE' });
  }
  closeTo('ada');
  expect(await read('cem')).toEqual({ ok: false, code: 'BADGE_UNAVAILABLE' });
});

test('a plan whose badge is hidden stands nowhere', async () => {
  world.db(profile_badges).insert({ user_id: id('ada'), id: 'plan_pro', badge_code: 'plan_pro' });
  expect(await contextOf('ada', 'ben')).toMatchObject({ planBadge: 'PRO' });
  const hidden = { p_badge_id: 'plan_pro', p_visible: false, p_expected_revision: 0 };
  await call(world.ada, 'set_my_badge_visibility_v1', hidden);
  expect(await contextOf('ada', 'ben')).not.toHaveProperty('planBadge');
});

test('an event counts towards a badge once it is over and somebody else came; five wait for the service', async () => {
  const eventsOf = async () => {
    const reply = (await call(world.ada, 'read_my_reward_progress_v1', {})) as { items: Record<string, unknown>[] };
    const { current, status } = reply.items.find(({ metric }) => metric === 'events') ?? {};
    return [current, status];
  };
  const hold = (starts_at: string, guest: Who) => {
    const event = world.db(community_events).insert({ title: 'Tea', created_by: id('ada'), starts_at });
    world.db(community_event_rsvps).insert({ event_id: event.id, user_id: id(guest), status: 'going' });
  };
  const past = '2025-01-01T10:00:00.000Z';
  hold(past, 'ben');
  hold(past, 'ada');
  hold('2999-01-01T10:00:00.000Z', 'ben');
  expect(await eventsOf()).toEqual([1, 'counting']);
  for (let more = 0; more < 4; more += 1) hold(past, 'ben');
  expect(await eventsOf()).toEqual([5, 'pending']);
  world.db(profile_badges).insert({ user_id: id('ada'), badge_code: 'good_host' });
  expect(await eventsOf()).toEqual([undefined, undefined]);
});

test('others learn of shared pictures only where they may read', async () => {
  const share = (channel_id: string) => {
    const place = { community_id: small.community, channel_id };
    const message = world.db(messages).insert({ ...place, author_id: id('ada'), body: 'Look' });
    world.db(attachments).insert({
      message_id: message.id,
      uploader_id: id('ada'),
      storage_path: channel_id,
      file_name: 'cat.png',
      mime_type: 'image/png',
      size_bytes: 3,
      attachment_type: 'image',
      scan_status: 'clean',
      status: 'attached',
    });
  };
  share(small.general);
  share(small.backRoom);
  const countSeen = async (viewer: Who) => {
    const domain = await call(world[viewer], 'get_profile_domain_v1', { target_user_id: id('ada'), result_limit: 30 });
    const { activities, media } = domain as { activities: { type: string }[]; media: object[] };
    return [activities.filter(({ type }) => type === 'media_share').length, media.length];
  };
  expect([await countSeen('ada'), await countSeen('ben')]).toEqual([
    [2, 2],
    [1, 1],
  ]);
  world.db(profile_privacy).update({ user_id: id('ada') }, { show_media: false });
  expect(await countSeen('ben')).toEqual([1, 0]);
});

/** The part of an MP4 film that says how long it is. */
function film(milliseconds: number): string {
  const content = Buffer.alloc(64);
  content.write('ftyp', 4, 'latin1');
  content.write('mvhd', 20, 'latin1');
  content.writeUInt32BE(1000, 36);
  content.writeUInt32BE(milliseconds, 40);
  return content.toString('base64');
}

test.each([
  ['a short film', film(9_900), 0, null],
  ['one that is too long', film(10_500), 0, 'COVER_VIDEO_INVALID'],
  ['something else', 'aGVsbG8=', 0, 'COVER_VIDEO_INVALID'],
  ['one from an old window', film(5_000), 3, 'STALE_REVISION'],
])('%s as a cover', async (_, video_base64, expected_revision, answer) => {
  const write = { expected_subject_id: id('ada'), expected_revision, video_base64 };
  expect((await call(world.ada, 'write_my_profile_cover_video', write)) ?? null).toBe(answer);
  const target = { target_user_id: id('ada'), include_content: true };
  const stored = answer ? { revision: 0, durationMs: null } : { revision: 1, durationMs: 9_900, content: video_base64 };
  expect(await call(world.ben, 'read_profile_cover_video', target)).toEqual(stored);
});

test('windows that show a profile hear that its owner hides a part of it', async () => {
  const updated_at = '2020-01-01T00:00:00.000Z';
  world.db(profiles).update({ id: id('ada') }, { updated_at });
  await call(world.ada, 'set_my_profile_card_audience', { card_key: 'clips', audience_key: 'only_me' });
  expect(world.db(profiles).get(id('ada'))?.updated_at).not.toBe(updated_at);
});
