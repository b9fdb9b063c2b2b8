import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { channels, communities } from '../communities/communities.ts';
import { roomOfChannel } from '../voice/voiceChannels.ts';
import { live_replay_showcase } from './replayLists.ts';
import { live_replays } from './replays.ts';
import { community_live_screen_sessions } from './shares.ts';

const world = openSmallWorld({ each: true });
const ada = smallPeople.ada.id;
const replay = crypto.randomUUID();
const hour = 3_600_000;

function record(audience: 'PUBLIC' | 'PRIVATE' = 'PRIVATE') {
  world.db(live_replays).insert({
    id: replay,
    creator_id: ada,
    community_id: small.community,
    title: 'A quiet evening',
    audience,
    duration_ms: 120_000,
    created_at: new Date(Date.now() - hour).toISOString(),
  });
}
const cut = (targets: string[], changes: object = {}) =>
  call(world.ada, 'create_clip_from_replay', {
    p_replay: replay,
    p_title: '',
    p_start: 10_000,
    p_end: 30_000,
    p_orientation: '9:16',
    p_crop: null,
    p_targets: targets,
    p_key: 'first',
    ...changes,
  }) as Promise<{ id: string }>;
const canPlay = (who: 'ada' | 'ben' | 'cem', p_id: string) =>
  call(world[who], 'read_clip_playback', { p_id, p_kind: 'clip' });

test('a clip is for those whom its creator chose, and the same wish makes it once', async () => {
  record();
  const { id } = await cut(['COMMUNITY']);
  expect(await cut(['FEED'])).toEqual({ id });
  expect([await canPlay('ada', id), await canPlay('ben', id), await canPlay('cem', id)]).toEqual([true, true, false]);
  expect(await call(world.cem, 'read_clip_item', { p_clip: id })).toBeNull();
  expect(await call(world.ben, 'read_clip_item', { p_clip: id })).toMatchObject({
    title: 'A quiet evening',
    startMs: 10_000,
    durationMs: 20_000,
    fullReplayAvailable: false,
  });
  await call(world.ben, 'delete_my_clip', { p_clip: id });
  expect(await canPlay('ben', id)).toBe(true);
  await call(world.ada, 'delete_my_clip', { p_clip: id });
  expect(await call(world.ben, 'read_clip_item', { p_clip: id })).toEqual({ id, state: 'REMOVED' });
});

test('a clip for everybody names its community only to those who may know of it', async () => {
  record();
  const { id } = await cut(['FEED']);
  const nameFor = async (who: 'ben' | 'cem') =>
    ((await call(world[who], 'read_clip_item', { p_clip: id })) as { communityName: string | null }).communityName;
  const { name } = world.db(communities).need(small.community);
  expect(await nameFor('cem')).toBe(name);
  world.db(communities).update({ id: small.community }, { visibility: 'secret' });
  expect([await nameFor('ben'), await nameFor('cem')]).toEqual([name, null]);
});

test.each([
  ['too short', { p_end: 14_000 }, 'CLIP_RANGE_INVALID'],
  ['past the end', { p_start: 100_000, p_end: 130_000 }, 'CLIP_RANGE_INVALID'],
  ['for nobody', { p_targets: [] }, 'CLIP_TARGET_REQUIRED'],
])('no clip that is %s', async (_, changes, refusal) => {
  record();
  expect(await cut(['FEED'], changes)).toBe(refusal);
});

test('a recording is seen by others only from the profile, until it is taken off', async () => {
  record('PUBLIC');
  const list = () => call(world.cem, 'read_clip_replay_page', { p_scope: 'profile', p_subject: ada, p_cursor: null });
  expect(await list()).toMatchObject({ items: [{ id: replay }], nextCursor: null });
  await call(world.ada, 'set_clip_replay_profile', { p_replay: replay, p_audience: 'PRIVATE' });
  expect(await list()).toMatchObject({ items: [] });
  expect(await call(world.cem, 'read_clip_playback', { p_id: replay, p_kind: 'replay' })).toBe(false);
  expect(await call(world.ada, 'read_clip_replays', { p_subject: ada })).toMatchObject([{ id: replay, canClip: true }]);
});

test('a recording tells how many watched at a time, also when they had gone before the end', async () => {
  const channel = world
    .db(channels)
    .insert({ community_id: small.community, name: 'stage', type: 'voice', position: 9 });
  const { id: session_id } = world.db(community_live_screen_sessions).insert({
    community_id: small.community,
    channel_id: channel.id,
    livekit_room_name: roomOfChannel(channel),
    broadcaster_user_id: ada,
    recorded_since: new Date().toISOString(),
  });
  const target = { target_session_id: session_id };
  for (const viewer of [world.ben, world.dora]) await call(viewer, 'join_community_live_screen_viewer', target);
  for (const viewer of [world.ben, world.dora]) await call(viewer, 'leave_community_live_screen_viewer', target);
  await call(world.ada, 'end_community_live_screen_session', { ...target, target_status: 'ended' });
  await call(world.ada, 'read_clip_recording', { p_live: session_id });
  expect(world.db(live_replays).find({ session_id })?.peak_viewers).toBe(2);
});

test('a recording that its owner deletes is gone everywhere, and the clips from it stay where they were', async () => {
  record('PUBLIC');
  const { id } = await cut(['COMMUNITY']);
  await call(world.ada, 'write_my_profile_replay_showcase', { expected_owner: ada, replay_ids: [replay] });
  expect(await call(world.ben, 'delete_my_clip_replay', { p_replay: replay })).toBe('REPLAY_NOT_FOUND');
  await call(world.ada, 'delete_my_clip_replay', { p_replay: replay });
  expect([world.db(live_replays).size, world.db(live_replay_showcase).size]).toEqual([0, 0]);
  expect(await call(world.ada, 'read_clip_playback', { p_id: replay, p_kind: 'replay' })).toBe(false);
  expect(await call(world.ben, 'read_clip_item', { p_clip: id })).toMatchObject({
    replayId: null,
    fullReplayAvailable: false,
    title: 'A quiet evening',
  });
  expect([await canPlay('ben', id), await canPlay('cem', id)]).toEqual([true, false]);
});
