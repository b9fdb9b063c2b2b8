import { beforeEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { friendshipOf, friendships, user_blocks } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createShareNews } from './createShareNews.ts';
import { createLiveScreenShareService } from './liveScreenShareService.ts';
import type { LiveShareCursor, LiveSharePage } from './parts/listing.ts';

const world = openSmallWorld({ each: true });
const { ada, ben, dora } = smallPeople;
const { community: communityId } = small;
const serviceOf = (person: 'ada' | 'ben' | 'cem' | 'dora') =>
  createLiveScreenShareService(sampleBackend(world[person]));

let stage: string;
beforeEach(() => {
  stage = openChannel('stage');
});

function openChannel(name: string, more = {}): string {
  const channel = { community_id: communityId, name, type: 'voice', position: 9, ...more } as const;
  return world.db(channels).insert(channel).id;
}
const placeOf = (channelId: string) => ({
  communityId,
  channelId,
  livekitRoomName: `community:${communityId}:voice:${channelId}`,
});
const goLive = async (person: 'ada' | 'ben' | 'dora', channelId = stage, more = {}) =>
  dataOf(await serviceOf(person).upsertLiveShare({ ...placeOf(channelId), ...more }));
const listTitles = async (person: 'ada' | 'ben' | 'cem', options = {}) =>
  dataOf(await serviceOf(person).listVisibleLiveShares(options)).items.map(({ title }) => title);
const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();

test('a shared screen is live for whoever may enter its channel, with the names of people and places', async () => {
  const { id } = await goLive('ben', stage, { title: 'Kettles', category: 'education', participantCount: 2 });
  const seen = dataOf(await serviceOf('ada').getVisibleLiveShareById(` ${id} `));
  expect(seen).toMatchObject({ title: 'Kettles', category: 'education', status: 'live', participantCount: 2 });
  expect(seen).toMatchObject({ broadcasterDisplayName: 'Ben', channelName: 'stage', communityName: 'Small world' });
  expect(await listTitles('ada')).toEqual(['Kettles']);
  expect(await serviceOf('ada').countLiveNowDirectory()).toMatchObject({ data: 1 });
});

test('a stream opens on a backend that knows it only as a row', async () => {
  const { id } = await goLive('ben', stage, { title: 'Kettles' });
  const missing = { code: 'PGRST202', message: 'Could not find the function' };
  const mend = world.trouble.refuse('rpc/get_visible_live_screen_session', 404, missing);
  const look = () => serviceOf('ada').getVisibleLiveShareById(id);
  expect(await look()).toMatchObject({ data: { title: 'Kettles', status: 'live' } });
  await serviceOf('ben').endLiveShare(id);
  expect(await look()).toMatchObject({ error: { code: 'LIVE_NOT_FOUND' } });
  mend();
});

test('nobody learns of a stream from a room that they may not enter, not by its id and not by its picture', async () => {
  const { id } = await goLive('ada', openChannel('secrets', { is_private: true, public_read_enabled: false }));
  const { id: open } = await goLive('dora');
  world.db(user_blocks).insert({ blocker_id: dora.id, blocked_id: ben.id });
  const frame = { target_session_id: id, jpeg_base64: '/9j/AAAA' };
  expect(await world.ada.rpc('publish_feed_live_preview_v1', frame)).toMatchObject({ data: true });
  for (const [person, hidden] of [
    ['ben', id],
    ['ben', open],
    ['cem', open],
  ] as const) {
    expect(await listTitles(person)).toEqual([]);
    expect(await serviceOf(person).getVisibleLiveShareById(hidden)).toMatchObject({
      error: { code: 'LIVE_NOT_FOUND' },
    });
    expect(await serviceOf(person).joinAsViewer(hidden)).toMatchObject({ error: { code: 'LIVE_NOT_FOUND' } });
    const previews = await world[person].rpc('read_feed_live_previews_v1', { target_session_ids: [id] });
    expect(previews.data).toEqual([]);
    expect((await world[person].from('community_live_screen_sessions').select('id')).data).toEqual([]);
  }
});

test('a channel has one stream at a time, which its broadcaster begins again as the same one', async () => {
  const { id } = await goLive('ben');
  expect((await goLive('ben')).id).toBe(id);
  const other = await serviceOf('dora').upsertLiveShare(placeOf(stage));
  expect(other).toMatchObject({ error: { code: 'LIVE_SHARE_CONFLICT' } });
  expect(await serviceOf('dora').endLiveShare(id)).toMatchObject({ error: { code: 'LIVE_FORBIDDEN' } });
  world.db(sessions).update({ id }, { last_heartbeat_at: inSeconds(-91) });
  expect((await goLive('dora')).id).not.toBe(id);
});

test('what a moderator has ended doesn’t come back with the next sign of life', async () => {
  const { id } = await goLive('ben');
  expect(await serviceOf('ben').moderatorForceEndLiveShare(id)).toMatchObject({ error: { code: 'LIVE_FORBIDDEN' } });
  expect(await serviceOf('dora').moderatorForceEndLiveShare(id)).toMatchObject({ data: { status: 'terminated' } });
  expect(await serviceOf('ben').heartbeatLiveShare(id)).toMatchObject({ data: { status: 'terminated' } });
  expect(await listTitles('ada')).toEqual([]);
  expect(await serviceOf('ada').getVisibleLiveShareById(id)).toMatchObject({ data: { status: 'terminated' } });
});

test('viewers are counted once each, and the home page knows the streams of friends', async () => {
  const { id } = await goLive('ben', stage, { title: 'Kettles' });
  await goLive('dora', openChannel('second'), { title: 'Chairs' });
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  await serviceOf('ada').joinAsViewer(id);
  expect(await serviceOf('ada').heartbeatViewer(id)).toMatchObject({ data: 1 });
  expect(await serviceOf('ben').joinAsViewer(id)).toMatchObject({ data: 1 });
  expect(await listTitles('ada', { filter: 'following_or_friends' })).toEqual(['Kettles']);
  expect(await listTitles('ada')).toEqual(['Kettles', 'Chairs']);
  expect(await serviceOf('ada').leaveAsViewer(id)).toMatchObject({ data: 0 });
});

test('pages follow each other from the newest on, leave out what has fallen silent, and are sorted in themselves', async () => {
  const row = { community_id: communityId, channel_id: stage, broadcaster_user_id: ben.id };
  const streams = Array.from({ length: 7 }, (_, at) => ({
    ...row,
    livekit_room_name: 'room',
    title: `${at}`,
    started_at: inSeconds(-at),
    viewer_count: at,
  }));
  for (const stream of streams) world.db(sessions).insert(stream);
  const { listVisibleLiveShares } = serviceOf('ada');
  const pages: string[] = [];
  let cursor: LiveShareCursor | null = null;
  do {
    const page: LiveSharePage = dataOf(await listVisibleLiveShares({ limit: 3, sort: 'viewers', cursor }));
    pages.push(page.items.map(({ title }) => title).join(''));
    cursor = page.nextCursor;
  } while (cursor);
  expect(pages).toEqual(['210', '543', '6']);
});

test('a report counts once, and a hidden community is gone from the lists until it is wanted again', async () => {
  const { id } = await goLive('ben', stage, { title: 'Kettles' });
  const { reportLiveShare, hideLiveCommunity, unhideLiveCommunity } = serviceOf('ada');
  expect(await reportLiveShare(id, ' x ')).toMatchObject({ error: { code: 'VALIDATION_ERROR' } });
  expect(await reportLiveShare(id, ' Scams ')).toMatchObject({ ok: true });
  expect(await reportLiveShare(id, 'Scams')).toMatchObject({ error: { code: 'LIVE_SHARE_CONFLICT' } });
  for (const change of [hideLiveCommunity, hideLiveCommunity])
    expect(await change(communityId)).toMatchObject({ ok: true });
  expect(await listTitles('ada')).toEqual([]);
  expect(await unhideLiveCommunity(communityId)).toMatchObject({ ok: true });
  expect(await listTitles('ada')).toEqual(['Kettles']);
});

test('a sign of life or a viewer makes nobody read the stream again, a new title does', async () => {
  const { id } = await goLive('ben');
  const heard: string[] = [];
  const stop = serviceOf('ada').subscribeToLiveShareSession(id, {
    onSessionChange: () => heard.push('session'),
    onLiveStateChange: () => heard.push('state'),
    onAdRevisionChange: () => heard.push('ads'),
  });
  const next = async (...expected: string[]) => {
    await vi.waitFor(() => expect(heard).toEqual(expected));
    heard.length = 0;
  };
  await next('state', 'ads');
  await serviceOf('ben').heartbeatLiveShare(id);
  await serviceOf('ben').updateLiveShareMetadata(id, { title: 'Kettles' });
  await next('session');
  await serviceOf('ben').heartbeatLiveShare(id, { participantCount: 4 });
  await serviceOf('dora').joinAsViewer(id);
  await next('state');
  await serviceOf('ben').updateLiveShareMetadata(id, { title: 'Toasters' });
  await next('session');
  stop();
});

test('whatever follows a stream shares one channel, and each hears at first how it stands', async () => {
  const { id } = await goLive('ben');
  const { subscribeToLiveShareSession } = serviceOf('ada');
  const before = world.joinedTopics().length;
  const [first, later] = [vi.fn(), vi.fn()];
  const leaveFirst = subscribeToLiveShareSession(id, { onGiftChange: first });
  await vi.waitFor(() => expect(first).toHaveBeenCalledOnce());
  const leave = subscribeToLiveShareSession(id, { onGiftChange: later, onSessionChange: later });
  expect(later).toHaveBeenCalledOnce();
  expect(world.joinedTopics()).toHaveLength(before + 1);
  leaveFirst();
  await serviceOf('ben').updateLiveShareMetadata(id, { title: 'Toasters' });
  await vi.waitFor(() => expect(later).toHaveBeenCalledTimes(2));
  leave();
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(before));
});

test('a list is read again for a new title, and not for every sign of life', async () => {
  const { id } = await goLive('ben');
  world.db(sessions).update({ id }, { updated_at: inSeconds(-60) });
  const isNews = createShareNews();
  const heard: boolean[] = [];
  const joined = world.joinedTopics().length;
  const stop = serviceOf('ada').subscribeToVisibleLiveShares(change => heard.push(isNews(change)));
  await vi.waitFor(() => expect(world.joinedTopics().length).toBeGreaterThan(joined));
  await serviceOf('ben').heartbeatLiveShare(id);
  await serviceOf('ben').updateLiveShareMetadata(id, { title: 'Kettles' });
  await serviceOf('dora').joinAsViewer(id);
  await serviceOf('ben').endLiveShare(id);
  await vi.waitFor(() => expect(heard).toEqual([false, true, false, true]));
  stop();
});

test('whoever comes to a list later hears at once what begins, and goes on to when others leave', async () => {
  const { subscribeToVisibleLiveShares } = serviceOf('ada');
  const joined = world.joinedTopics().length;
  const leaveFirst = subscribeToVisibleLiveShares(() => {});
  await vi.waitFor(() => expect(world.joinedTopics().length).toBeGreaterThan(joined));
  const heard = vi.fn();
  const leave = subscribeToVisibleLiveShares(heard);
  leaveFirst();
  await goLive('ben');
  await vi.waitFor(() => expect(heard).toHaveBeenCalled());
  leave();
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(joined));
});

test('somebody’s own stream is found however many others are newer', async () => {
  const { id } = await goLive('ben');
  await goLive('dora', openChannel('hall'));
  const { listLiveSharesOf } = serviceOf('ada');
  expect(dataOf(await listLiveSharesOf({ broadcaster_user_id: ben.id }))).toMatchObject([{ id }]);
  expect(dataOf(await listLiveSharesOf({ community_id: communityId }))).toHaveLength(2);
  await serviceOf('ben').endLiveShare(id);
  expect(await listLiveSharesOf({ broadcaster_user_id: ben.id })).toMatchObject({ data: [] });
});

test('a stream that can’t be read right now isn’t taken for over', async () => {
  await goLive('ben');
  const mend = world.trouble.refuse('rpc/get_visible_live_screen_session', 500);
  const { listLiveSharesOf } = serviceOf('ada');
  expect(await listLiveSharesOf({ broadcaster_user_id: ben.id })).toMatchObject({ ok: false });
  mend();
});
