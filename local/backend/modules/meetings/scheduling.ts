import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, json, list, text, time, uuid } from '../../core/schema.ts';
import { tellParticipants } from '../communities/eventNotices.ts';
import { cancelEvent } from '../communities/eventPlanning.ts';
import { community_event_reminders, moveReminders } from '../communities/eventReminders.ts';
import { community_event_rsvps, community_events, type Event } from '../communities/events.ts';
import { hostOf } from './participants.ts';
import { meeting_rooms, requireRoom } from './rooms.ts';
import { liveSessionOf } from './sessions.ts';
import { managesRoom } from './waiting.ts';

const longestMs = 24 * 3_600_000;

interface ReminderPolicy {
  enabled: boolean;
  minutesBefore: number[];
}

/** Whoever plans a meeting comes, and is reminded of it. The others decide that at its event. */
function remind(db: Database, event: Event, user_id: string, { enabled, minutesBefore }: ReminderPolicy): void {
  const key = { event_id: event.id, user_id };
  db(community_event_rsvps).upsert({ ...key, status: 'going' });
  const minutes_before = Math.max(...minutesBefore);
  const remind_at = new Date(Date.parse(event.starts_at) - minutes_before * 60_000).toISOString();
  if (enabled && minutesBefore.length) {
    db(community_event_reminders).upsert({ ...key, minutes_before, remind_at, sent_at: null });
  }
}

/** Plans the next meeting of a room. It stands among the community's events, where members see it and answer. */
export const schedule_meeting_room = rpc(
  {
    target_room_id: uuid,
    target_scheduled_for: time,
    target_scheduled_end_at: time,
    target_host_user_id: uuid.null,
    target_cohost_user_ids: list(uuid).default(() => []),
    target_event_id: uuid.null,
    target_reminder_policy: json<ReminderPolicy>(),
  },
  ({ db, me }, args) => {
    const room = requireRoom(db, args.target_room_id);
    if (!managesRoom(db, room.id, me)) fail('PERMISSION_DENIED', '42501');
    const { target_scheduled_for: starts_at, target_scheduled_end_at: ends_at } = args;
    const length = Date.parse(ends_at) - Date.parse(starts_at);
    if (length <= 0 || length > longestMs) fail('MEETING_SCHEDULE_INVALID', '23514');
    const { id: room_id, community_id, channel_id, title, description } = room;
    const known = db(community_events).get(args.target_event_id ?? room.event_id ?? '');
    const isOpen = known && !known.cancelled_at && Date.parse(known.ends_at ?? known.starts_at) > Date.now();
    // An event that people have named themselves keeps its name.
    const plan = { starts_at, ends_at, updated_at: currentTime() };
    const event = isOpen
      ? db(community_events).update({ id: known.id }, plan)[0]!
      : db(community_events).insert({
          ...plan,
          title,
          community_id,
          channel_id,
          description,
          created_by: me,
          event_type: 'meeting',
          published_at: currentTime(),
          metadata: { meetingRoomId: room_id },
        });
    if (isOpen && known.starts_at !== event.starts_at) {
      moveReminders(db, event);
      tellParticipants(db, 'moved', event, me);
    }
    remind(db, event, me, args.target_reminder_policy);
    const [saved] = db(meeting_rooms).update(
      { id: room_id },
      {
        scheduled_for: starts_at,
        scheduled_end_at: ends_at,
        event_id: event.id,
        updated_at: currentTime(),
        reminder_policy: args.target_reminder_policy,
        host_user_id: args.target_host_user_id ?? room.host_user_id,
        ...(args.target_cohost_user_ids.length > 0 && { cohost_user_ids: args.target_cohost_user_ids }),
        ...(!liveSessionOf(db, room_id) && { status: 'scheduled' as const }),
      },
    );
    return {
      roomId: room_id,
      eventId: event.id,
      communityId: community_id,
      scheduledFor: starts_at,
      scheduledEndAt: ends_at,
      hostUserId: saved!.host_user_id,
      cohostUserIds: saved!.cohost_user_ids,
      reminderPolicy: saved!.reminder_policy,
    };
  },
);

/** For the host. A standing room stays open to everybody. */
export const cancel_scheduled_meeting_room = rpc(
  { target_room_id: uuid, cancellation_reason: text },
  ({ db, me }, { target_room_id, cancellation_reason }) => {
    const room = requireRoom(db, target_room_id);
    if (hostOf(db, room, liveSessionOf(db, room.id)) !== me) fail('MEETING_FORBIDDEN', '42501');
    const event = db(community_events).get(room.event_id ?? '');
    if (event) cancelEvent(db, event, me, cancellation_reason);
    const nothing = { scheduled_for: null, scheduled_end_at: null, event_id: null, reminder_policy: null };
    db(meeting_rooms).update({ id: room.id }, { ...nothing, status: 'open', updated_at: currentTime() });
    return { roomId: room.id, status: 'open' };
  },
);
