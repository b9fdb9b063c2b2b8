import { expect, test } from 'vitest';
import { idleMeeting } from '../../model/meetingSessionSnapshot.ts';
import { findJoinStatus } from './joinStatus.ts';

test.each([
  ['VOICE_ACCESS_REVOKED', 'removed'],
  ['VOICE_SESSION_REPLACED', 'removed'],
  ['VOICE_CLOSED', 'disconnected'],
  ['VOICE_ROOM_ENDED', 'ended'],
])('whoever comes out of a meeting by %s reads that it is "%s" for them', (providerCode, status) => {
  const error = { code: 'MEETING_PERMISSION_DENIED', recoverable: false, providerCode };
  expect(findJoinStatus({ ...idleMeeting, phase: 'ended', error })).toBe(status);
});
