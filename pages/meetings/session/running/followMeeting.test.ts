import { expect, test } from 'vitest';
import { readControl, toRecord } from './followMeeting.ts';

const person = { participantId: 'one', userId: null, displayName: 'Ben', username: null, avatarUrl: null };
const row = { ...person, providerIdentity: 'ben', meetingRole: 'participant' as const };

test.each([
  [null, true],
  [{}, true],
  [{ canShareScreen: false }, false],
])('somebody with the rights %j may share a screen: %s', (capabilities, screenShareAllowed) => {
  expect(toRecord({ ...row, capabilities })).toMatchObject({ ...person, identity: 'ben', screenShareAllowed });
});

test.each([
  [undefined, null],
  [null, null],
  [{ id: 'role', name: 'Moderator' }, 'Moderator'],
])('with %j somebody is in their community: %s', (communityRole, name) =>
  expect(toRecord({ ...row, communityRole })).toMatchObject({ role: 'participant', communityRole: name }),
);

test.each([
  [{ sessionStatus: 'live', roomStatus: 'scheduled' }, false],
  [{ session_status: 'live', room_status: 'ended' }, false],
  [{ sessionStatus: 'ended', roomStatus: 'open' }, true],
  [{ sessionStatus: 'preparing', roomStatus: 'cancelled' }, true],
])('by the state %j a meeting is over: %s', (reply, isOver) => expect(readControl(reply)).toMatchObject({ isOver }));
