/*
 * Checks that describeWatch blames a poor connection on the broadcaster alone, and not on somebody
 * else in the same room.
 */
import { expect, test } from 'vitest';
import { idleVoice, type VoiceParticipant } from '#voice/session/voiceSnapshot.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { describeWatch, nothingKnown } from './watchFacts.ts';

test.each([
  ['ada', true],
  ['ben', false],
])('with a poor connection of %s, whose stream is Ada’s, viewers are told: %s', (identity, isTold) => {
  const session = { broadcasterUserId: 'ada', livekitRoomName: 'stage', status: 'live' } as LiveShareSession;
  // The row's identity is compared with broadcasterUserId 'ada': 'ada' gives true, while 'ben' is
  // just as poor but gives false.
  const participants = [{ identity, connectionQuality: 'poor' } as VoiceParticipant];
  const voice = { ...idleVoice, status: 'connected', roomName: 'stage', participants } as const;
  expect(describeWatch({ ...nothingKnown, session, hasEntered: true }, voice).isSentPoorly).toBe(isTold);
});
