import { afterAll, expect, test } from 'vitest';
import { meetingPlaces, meetingRooms } from '../../../journeys/meetingRooms.ts';
import { smallPeople } from '../../world/smallWorld.ts';
import { call, startSmallWorld } from '../../world/startSmallWorld.ts';
import { community_event_reminders } from '../communities/eventReminders.ts';
import { notifications } from '../notifications/notifications.ts';
import { meeting_rooms } from './rooms.ts';

const world = await startSmallWorld({ seeds: [meetingRooms] });
afterAll(() => world.stop());

const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
const plan = (hours: number) =>
  call(world.ada, 'schedule_meeting_room', {
    target_room_id: meetingPlaces.weekly,
    target_scheduled_for: inHours(hours),
    target_scheduled_end_at: inHours(hours + 1),
    target_reminder_policy: { enabled: true, minutesBefore: [10] },
  });

test('who wants to be reminded of a meeting hears that it moves, and is reminded of its new time', async () => {
  const { eventId: event_id } = (await plan(24)) as { eventId: string };
  await call(world.ben, 'set_community_event_rsvp', { target_event_id: event_id, next_status: 'going' });
  await call(world.ben, 'schedule_event_reminders', { target_event_id: event_id, minutes_before: 60 });
  expect(await plan(48)).toMatchObject({ eventId: event_id });

  const { id: user_id } = smallPeople.ben;
  const { remind_at } = world.db(community_event_reminders).find({ event_id, user_id })!;
  expect(Math.round((Date.parse(remind_at) - Date.now()) / 3_600_000)).toBe(47);
  const heard = world.db(notifications).where({ recipient_id: user_id, notification_type: 'event_moved' });
  expect(heard).toHaveLength(1);
});

test('only its host cancels a planned meeting, which those hear who wanted to come, and the room stays open', async () => {
  const { eventId: event_id } = (await plan(24)) as { eventId: string };
  await call(world.ben, 'set_community_event_rsvp', { target_event_id: event_id, next_status: 'going' });
  const request = { target_room_id: meetingPlaces.weekly, cancellation_reason: 'Rain' };
  const refused = await world.ben.rpc('cancel_scheduled_meeting_room', request);
  expect(refused.error?.message).toBe('MEETING_FORBIDDEN');
  expect(await call(world.ada, 'cancel_scheduled_meeting_room', request)).toMatchObject({ status: 'open' });
  const heard = { recipient_id: smallPeople.ben.id, notification_type: 'event_cancelled' };
  expect(world.db(notifications).where(heard)).toHaveLength(1);
  expect(world.db(meeting_rooms).get(meetingPlaces.weekly)).toMatchObject({ scheduled_for: null, event_id: null });
});
