import { expect, test } from 'vitest';
import { readControl, toRecord } from './followMeeting.ts';

test.each([
  [null, true],
  [{}, true],
  [{ canShareScreen: false }, false],
])('somebody with the rights %j may share a screen: %s', (capabilities, screenShareAllowed) => {
  const person = { participantId: 'one', userId: null, displayName: 'Ben', username: null, avatarUrl: null };
  const row = { ...person, providerIdentity: 'ben', meetingRole: 'participant' as const, capabilities };
  expect(toRecord(row)).toEqual({ ...person, identity: 'ben', role: 'participant', screenShareAllowed });
});

test.each([
  [{ sessionStatus: 'live', roomStatus: 'scheduled' }, false],
  [{ session_status: 'live', room_status: 'ended' }, false],
  [{ sessionStatus: 'ended', roomStatus: 'open' }, true],
  [{ sessionStatus: 'preparing', roomStatus: 'cancelled' }, true],
])('by the state %j a meeting is over: %s', (reply, isOver) => expect(readControl(reply)).toMatchObject({ isOver }));
