import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { findLastStream } from '#live/shares/lastStream.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createCreatorStudioService } from './creatorStudioService.ts';

const world = openSmallWorld({ each: true });
const serviceOf = (person: 'ada' | 'ben' | 'dora') => createCreatorStudioService(sampleBackend(world[person]));

let id: string;
beforeEach(() => {
  id = crypto.randomUUID();
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const place = { community_id, channel_id, livekit_room_name: `live-broadcast:${id}` };
  world.db(sessions).insert({ id, ...place, broadcaster_user_id: smallPeople.ben.id, title: 'Kettles' });
});

test('a control room is open to its broadcaster and to those who look after the place', async () => {
  expect(await serviceOf('ben').authorizeStudio(id)).toMatchObject({
    data: { title: 'Kettles', channelName: 'stage', communityName: 'Small world', isOwner: true },
  });
  expect(await serviceOf('dora').authorizeStudio(id)).toMatchObject({ data: { isOwner: false } });
  world.db(sessions).update({ id }, { broadcaster_user_id: smallPeople.ada.id });
  expect(await serviceOf('ben').authorizeStudio(id)).toMatchObject({ error: { code: 'LIVE_FORBIDDEN' } });
});

test('only the broadcaster changes what viewers read', async () => {
  const details = { title: 'Teapots', description: 'With lids', category: 'education' } as const;
  expect(await serviceOf('dora').updateMetadata(id, details)).toMatchObject({ error: { code: 'LIVE_FORBIDDEN' } });
  dataOf(await serviceOf('ben').updateMetadata(id, details));
  expect(await serviceOf('ben').authorizeStudio(id)).toMatchObject({ data: details });
});

test('afterwards it says how the broadcast went, and nothing of an earlier one', async () => {
  await world.ada.rpc('join_community_live_screen_viewer', { target_session_id: id });
  await world.ada.rpc('leave_community_live_screen_viewer', { target_session_id: id });
  const message = { p_session_id: id, p_body: 'Hello', p_client_message_id: 'one' };
  await world.ada.rpc('send_live_channel_chat_message_v1', message);
  await world.ben.rpc('end_community_live_screen_session', { target_session_id: id, target_status: 'ended' });
  expect(await findLastStream(sampleBackend(world.ben))).toMatchObject({
    data: { sessionId: id, peakConcurrentViewers: 1, uniqueViewerCount: 1, chatMessageCount: 1 },
  });
});

test('its broadcaster learns at once how many wait for a place', async () => {
  const before = world.db(sessions).update({ id }, { viewer_capacity: 0 })[0]!;
  for (const viewer of [world.ada, world.dora, world.ada]) {
    await viewer.rpc('join_live_watch_queue', { target_session_id: id });
  }
  expect(await serviceOf('ben').authorizeStudio(id)).toMatchObject({ data: { viewerCount: 0, waitingCount: 2 } });
  expect(world.db(sessions).get(id)?.live_queue_revision).toBe(before.live_queue_revision + 2);
});
