import { afterAll, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { community_member_restrictions } from '#local/backend/modules/communities/memberRestrictions.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { startSmallWorld } from '#local/backend/world/startSmallWorld.ts';
import { startMediaServer } from '#local/sfu/startMediaServer.ts';
import { createLiveKitService } from '#voice/credentials/liveKitService.ts';
import { createLiveScreenShareService } from '../shares/liveScreenShareService.ts';
import { createLiveAdmission } from './liveAdmission.ts';

const mediaServer = await startMediaServer();
const world = await startSmallWorld({ mediaServer });
afterAll(async () => {
  await world.stop();
  await mediaServer.stop();
});

type Person = 'ada' | 'ben' | 'dora' | 'cem';
const admissionOf = (person: Person) => createLiveAdmission(sampleBackend(world[person]));
const sharesOf = (person: Person) => createLiveScreenShareService(sampleBackend(world[person]));

const communityId = small.community;
const stage = { community_id: communityId, name: 'stage', type: 'voice', position: 9 } as const;
const { id: channelId } = world.db(channels).insert(stage);
const livekitRoomName = `community:${communityId}:voice:${channelId}`;
const { id } = dataOf(await sharesOf('ben').upsertLiveShare({ communityId, channelId, livekitRoomName }));

const enter = (person: Person) =>
  createLiveKitService({ ...sampleBackend(world[person]), arePaused: () => false }).fetchToken({
    communityId,
    channelId,
    intent: 'watch',
    liveSessionId: id,
  });

test('whoever finds the stream full waits in line, and only those with a place get into its room', async () => {
  world.db(sessions).update({ id }, { viewer_capacity: 1 });
  expect(await admissionOf('ada').join(id)).toMatchObject({ data: { state: 'ADMITTED', viewerCount: 1 } });
  expect(await admissionOf('dora').join(id)).toMatchObject({ data: { state: 'QUEUED', queue: { position: 1 } } });
  expect(await enter('dora')).toMatchObject({ error: { code: 'LIVE_FORBIDDEN' } });
  const credential = dataOf(await enter('ada'));
  expect(credential).toMatchObject({ roomName: livekitRoomName, canPublishAudio: false, canPublishScreen: false });

  await sharesOf('ada').leaveAsViewer(id);
  expect(await admissionOf('dora').read(id)).toMatchObject({ data: { state: 'ADMITTED', viewerCount: 1 } });
  expect(await admissionOf('ada').join(id)).toMatchObject({ data: { state: 'QUEUED' } });
  expect(await admissionOf('ada').leave(id)).toMatchObject({ ok: true });
  expect(await admissionOf('cem').join(id)).toMatchObject({ data: { state: 'DENIED' } });
});

test('who looks at their own stream elsewhere takes no place, and doesn’t push themselves out of it', async () => {
  expect(await admissionOf('ben').join(id)).toMatchObject({ data: { state: 'ADMITTED' } });
  expect(dataOf(await enter('ben')).identity).not.toBe(smallPeople.ben.id);
});

test('where the backend keeps no line, whoever finds room goes in, and nobody is held in one', async () => {
  const mend = world.trouble.refuse('_live_watch_queue', 404, { code: 'PGRST202', message: 'No such function.' });
  world.db(sessions).update({ id }, { viewer_capacity: 500 });
  expect(await admissionOf('ada').join(id)).toMatchObject({ data: { state: 'ADMITTED', viewerCount: 2 } });
  expect(await admissionOf('ada').leave(id)).toMatchObject({ ok: true });
  mend();
});

test.each([
  ['timeout', 'ADMITTED'],
  ['ban', 'DENIED'],
] as const)('a %s leaves somebody who watches as: %s', async (record_type, state) => {
  const restriction = { community_id: communityId, user_id: smallPeople.dora.id, record_type, reason: 'Rude' };
  world.db(community_member_restrictions).insert({ ...restriction, actor_id: smallPeople.ada.id });
  expect(await admissionOf('dora').join(id)).toMatchObject({ data: { state } });
});
