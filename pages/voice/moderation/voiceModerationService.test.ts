import { afterAll, expect, test } from 'vitest';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { startSmallWorld } from '#local/backend/world/startSmallWorld.ts';
import { rooms, voiceRooms } from '#local/journeys/voiceRoom.ts';
import { createVoiceModerationService } from './voiceModerationService.ts';

const world = await startSmallWorld({ seeds: [voiceRooms] });
afterAll(world.stop);

const forbidden = { ok: false, error: { code: 'VOICE_MODERATION_FORBIDDEN' } };

test.each([
  ['ada', 'ben', 'remove', { ok: true }],
  ['ben', 'cem', 'mute', forbidden],
  ['ben', 'ada', 'deny_screen_share', forbidden],
  ['ada', 'ada', 'mute', forbidden],
  ['cem', 'ben', 'mute', { ok: false, error: { code: 'VOICE_MEMBERSHIP_REQUIRED' } }],
] as const)('what the backend says when %s wants to do that to %s: %s', async (name, whom, action, expected) => {
  const service = createVoiceModerationService({ getClient: () => world[name] });
  const target = { ...rooms.hall, targetParticipantId: smallPeople[whom].id };
  expect(await service.moderate(target, action)).toMatchObject(expected);
});
