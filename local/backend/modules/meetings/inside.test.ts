import { afterAll, beforeAll, expect, test } from 'vitest';
import { meetingPlaces, meetingRooms } from '../../../journeys/meetingRooms.ts';
import { startMediaServer } from '../../../sfu/startMediaServer.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call, startSmallWorld } from '../../world/startSmallWorld.ts';
import { channels } from '../communities/communities.ts';
import { notifications } from '../notifications/notifications.ts';
import { participantOf } from './participants.ts';
import { meeting_rooms, requireRoom } from './rooms.ts';
import { liveSessionOf, openSession } from './sessions.ts';
import { askToComeIn } from './waiting.ts';

const mediaServer = await startMediaServer();
const world = await startSmallWorld({ seeds: [meetingRooms], mediaServer });
afterAll(async () => {
  await world.stop();
  await mediaServer.stop();
});

type Name = 'ada' | 'ben' | 'dora';
const begin = (room: keyof typeof meetingPlaces) => {
  const { id } = openSession(world.db, requireRoom(world.db, meetingPlaces[room]));
  return { roomId: meetingPlaces[room], sessionId: id };
};
const [workshop, stage] = [begin('weekly'), begin('stage')];
const idOf = (name: Name, { sessionId }: typeof workshop) =>
  participantOf(world.db, sessionId, smallPeople[name].id)?.id ?? '';

async function enter(name: Name, meeting: typeof workshop) {
  const { data } = await world[name].functions.invoke('meeting-token', { body: meeting });
  return data;
}

beforeAll(async () => {
  for (const meeting of [workshop, stage])
    for (const name of ['ada', 'dora', 'ben'] as const) await enter(name, meeting);
});

test('the owner is the host, who looks after meetings helps, the others speak, and on a stage they listen', async () => {
  const roles = async (meeting: typeof workshop) =>
    Promise.all((['ada', 'dora', 'ben'] as const).map(async name => (await enter(name, meeting)).role));
  expect(await roles(workshop)).toEqual(['host', 'cohost', 'speaker']);
  expect(await roles(stage)).toEqual(['host', 'cohost', 'viewer']);
});

test.each(['weekly', 'board'] as const)('nobody sits alone in the voice channel of the %s', async room => {
  const { community_id: communityId, channel_id: channelId } = requireRoom(world.db, meetingPlaces[room]);
  const { error } = await world.ada.functions.invoke('livekit-token', { body: { communityId, channelId } });
  expect(await error.context.json()).toMatchObject({ code: 'VOICE_MEETING_ROOM' });
});

test.each([
  ['ada', 'dora', true],
  ['dora', 'ben', true],
  ['dora', 'ada', false],
  ['dora', 'dora', false],
  ['ben', 'dora', false],
] as const)('%s asks to mute %s: %s', async (name, whom, isAllowed) => {
  const body = { scope: 'meeting', ...workshop, action: 'mute', targetParticipantId: idOf(whom, workshop) };
  const { error } = await world[name].functions.invoke('livekit-moderation', { body });
  expect(error === null).toBe(isAllowed);
});

test('rooms behind a closed channel are named only to those who see it', async () => {
  const { id, channel_id } = requireRoom(world.db, meetingPlaces.board);
  const close = (is_private: boolean) => world.db(channels).update({ id: channel_id! }, { is_private });
  const sees = async (name: Name) => {
    const rooms = await call(world[name], 'list_community_meeting_rooms', { target_community_id: small.community });
    return (rooms as { id: string }[]).some(room => room.id === id);
  };
  close(true);
  const whenClosed = [await sees('ada'), await sees('ben')];
  close(false);
  expect([whenClosed, await sees('ben')]).toEqual([[true, false], true]);
});

test('once one host has let somebody in, the others are asked no more', async () => {
  const [room, session] = [requireRoom(world.db, workshop.roomId), liveSessionOf(world.db, workshop.roomId)!];
  const { id: target_entry_id } = askToComeIn(world.db, { room, session, user: smallPeople.cem.id, role: 'speaker' });
  const asked = () => {
    const notices = world.db(notifications).where({ notification_type: 'meeting_waiting_request', read_at: null });
    return notices.map(({ recipient_id }) => recipient_id).sort();
  };
  expect(asked()).toEqual([smallPeople.ada.id, smallPeople.dora.id].sort());
  await call(world.ada, 'resolve_meeting_waiting_entry', { target_entry_id, target_decision: 'admit' });
  expect(asked()).toEqual([]);
});

test('hands are seen by everybody in the order in which they went up', async () => {
  const change = (name: Name, whom: Name, target_action: string) =>
    call(world[name], 'update_meeting_hand_signal', { target_participant_id: idOf(whom, workshop), target_action });
  const queue = async (name: Name) => {
    const target = { target_room_id: workshop.roomId, target_session_id: workshop.sessionId };
    const { entries } = (await call(world[name], 'get_meeting_hand_queue', target)) as { entries: object[] };
    return entries;
  };
  for (const name of ['ben', 'dora', 'ben'] as const) await change(name, name, 'raise');
  expect(await change('ben', 'dora', 'acknowledge')).toBe('MEETING_FORBIDDEN');
  await change('ada', 'ben', 'acknowledge');
  for (const name of ['ada', 'ben', 'dora'] as const) {
    expect(await queue(name)).toMatchObject([
      { displayName: 'Ben', handRaised: true, acknowledgedByUserId: smallPeople.ada.id },
      { displayName: 'Dora', handRaised: true, acknowledgedByUserId: null },
    ]);
  }
});

test('who is brought to the stage may speak there, and no longer when moved back', async () => {
  const move = (name: Name, stage_action: string) =>
    call(world[name], 'manage_meeting_stage_participant', {
      target_participant_id: idOf('ben', stage),
      stage_action,
      change_reason: '',
    });
  expect(await move('ben', 'promote')).toBe('MEETING_FORBIDDEN');
  expect(await enter('ben', stage)).toMatchObject({ role: 'viewer', canPublishAudio: false });
  await move('dora', 'promote');
  expect(await enter('ben', stage)).toMatchObject({ role: 'speaker', canPublishAudio: true });
  await move('dora', 'demote');
  expect(await enter('ben', stage)).toMatchObject({ role: 'viewer', canPublishAudio: false });
});

test('members show their screen where the room allows it, one at a time and only while they hold its place', async () => {
  const at = ({ roomId, sessionId }: typeof workshop) => ({ target_room_id: roomId, target_session_id: sessionId });
  const claim = (name: Name, meeting = workshop) =>
    call(world[name], 'claim_meeting_screen_share', { ...at(meeting), target_lease_seconds: 7200 });
  expect(await claim('ben', stage)).toBe('FORBIDDEN');
  expect(await claim('ben')).toBe(true);
  expect(await claim('ada')).toBe('CONFLICT');
  expect(await call(world.ben, 'release_meeting_screen_share', at(workshop))).toBe(true);
  world.db(meeting_rooms).update({ id: workshop.roomId }, { capabilities: { canShareScreen: false } });
  expect(await claim('ben')).toBe('FORBIDDEN');
});

test('nobody goes on waiting for a meeting that has been ended', async () => {
  const board = begin('board');
  const place = { target_room_id: board.roomId, target_session_id: board.sessionId };
  await enter('ada', board);
  expect(await enter('ben', board)).toMatchObject({ state: 'waiting' });
  await call(world.ada, 'control_meeting_session', { ...place, control_action: 'end' });
  expect(await call(world.ben, 'get_my_meeting_waiting_entry', place)).toMatchObject({ status: 'expired' });
});

test('whoever came in as a cohost stays inside without that role, also where others are let in one by one', async () => {
  const board = begin('board');
  await enter('ada', board);
  expect(await enter('dora', board)).toMatchObject({ role: 'cohost' });
  const change = { target_participant_id: idOf('dora', board), target_enabled: false, change_reason: '' };
  await call(world.ada, 'set_meeting_participant_cohost', change);
  expect(await enter('dora', board)).toMatchObject({ state: 'authorized' });
});
