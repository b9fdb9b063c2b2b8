import type { SupabaseClient } from '@supabase/supabase-js';
import { afterAll, expect, test } from 'vitest';
import { startSmallWorld } from '#local/backend/world/startSmallWorld.ts';
import { rooms, voiceRooms } from '#local/journeys/voiceRoom.ts';
import { startMediaServer } from '#local/sfu/startMediaServer.ts';
import { createLiveKitService } from './liveKitService.ts';
import { createVoiceOccupancyService } from './voiceOccupancy.ts';

const mediaServer = await startMediaServer();
const world = await startSmallWorld({ mediaServer, seeds: [voiceRooms] });
afterAll(async () => {
  await world.stop();
  await mediaServer.stop();
});

const askAs = (client: SupabaseClient | null, arePaused = () => false) =>
  createLiveKitService({ getClient: () => client, arePaused });
const { hall, library, office } = rooms;

test.each([
  ['ada', hall, 'voice', { canPublishAudio: true, canPublishVideo: true, canPublishScreen: false }],
  ['ben', hall, 'screen', { canPublishAudio: true, canPublishVideo: true, canPublishScreen: true }],
  ['ben', library, 'screen', { canPublishAudio: false, canPublishVideo: false, canPublishScreen: false }],
] as const)('%s enters with the rights of their role', async (name, room, intent, rights) => {
  const answer = await askAs(world[name]).fetchToken({ ...room, intent });
  expect(answer).toMatchObject({ ok: true, data: { ...rights, intent, url: mediaServer.url } });
});

test.each([
  ['ben', office, 'VOICE_CHANNEL_FORBIDDEN'],
  ['cem', hall, 'VOICE_MEMBERSHIP_REQUIRED'],
  ['ben', { ...hall, roomName: 'community:other:voice:room' }, 'VOICE_TOKEN_FAILED'],
  ['nobody', hall, 'AUTH_REQUIRED'],
] as const)('%s learns why the way is closed, and not who is behind it', async (name, room, code) => {
  expect(await askAs(world[name]).fetchToken(room)).toMatchObject({ ok: false, error: { code } });
  const { communityId, channelId } = room;
  const occupancy = await createVoiceOccupancyService({ getClient: () => world[name] }).fetchOccupancy(
    communityId,
    channelId,
  );
  if (!('roomName' in room)) expect(occupancy).toMatchObject({ ok: false, error: { code } });
});

test('for the call of a group, a way in is enough', async () => {
  const claims = btoa(JSON.stringify({ exp: Math.floor(Date.now() / 1_000) + 600 }));
  const wayIn = { token: `a.${claims}.b`, url: mediaServer.url, identity: 'ada', roomName: 'zuvan:group-call:x' };
  const client = { functions: { invoke: async () => ({ data: wayIn, error: null }) } } as unknown as SupabaseClient;
  const ask = (userId: string) => askAs(client).requestGroupCallToken({ callId: 'x', mode: 'voice', userId });
  expect(await ask('ada')).toMatchObject({ ok: true, data: { ...wayIn, canPublishAudio: true } });
  expect(await ask('ben')).toMatchObject({ ok: false });
});

test('without a backend, and while voice rooms are switched off, there is no way in', async () => {
  const closed = { ok: false, error: { code: 'VOICE_NOT_CONFIGURED' } };
  expect(await askAs(null).fetchToken(hall)).toMatchObject(closed);
  expect(await askAs(world.ada, () => true).fetchToken(hall)).toMatchObject(closed);
});

test('members see who is in a room before they enter', async () => {
  const occupancy = createVoiceOccupancyService({ getClient: () => world.ben });
  const answer = await occupancy.fetchOccupancy(hall.communityId, hall.channelId);
  expect(answer).toEqual({ ok: true, data: { participantCount: 0, participantNames: [], participants: [] } });
});
