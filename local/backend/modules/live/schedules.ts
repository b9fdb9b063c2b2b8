import type { Database } from '../../core/database.ts';
import { every, rpc } from '../../core/module.ts';
import { bool, currentTime, fail, id, int, list, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { notify } from '../notifications/notifications.ts';
import { profiles } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { publisher_badges } from './publishers.ts';
import { shareCategory } from './shares.ts';

/** Streams that publishers have planned. */
export const publisher_stream_schedules = table(
  {
    id,
    owner_user_id: uuid.refs('profiles', 'cascade'),
    title: text,
    category: shareCategory.default('other'),
    language_code: text.null,
    tags: list(text).default(() => []),
    status: oneOf('scheduled', 'live', 'ended', 'cancelled').default('scheduled'),
    scheduled_start_at: time,
    timezone: text.default('UTC'),
    visibility: oneOf('public', 'private').default('public'),
    stream_type: text.default('screen_share'),
  },
  {
    read: (schedule, who) =>
      schedule.owner_user_id === who.uid || (who.uid !== null && schedule.visibility === 'public'),
  },
);

export const publisher_stream_schedule_reminders = table({
  schedule_id: uuid.pk.refs('publisher_stream_schedules', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  enabled: bool,
  minutes_before: int,
  delivery_status: oneOf('pending', 'delivered', 'cancelled'),
});

const listUpcoming = (db: Database, me: string) =>
  db(publisher_stream_schedules)
    .where({ status: 'scheduled', visibility: 'public' })
    .filter(({ scheduled_start_at, owner_user_id }) => {
      return scheduled_start_at > currentTime() && !areApart(db, owner_user_id, me);
    })
    .sort((one, other) => (one.scheduled_start_at < other.scheduled_start_at ? -1 : 1));

export const list_upcoming_publisher_schedules = rpc({ p_limit: int }, ({ db, me }, { p_limit }) =>
  listUpcoming(db, me)
    .slice(0, p_limit)
    .map(({ owner_user_id, ...schedule }) => {
      const profile = db(profiles).get(owner_user_id);
      return {
        ...schedule,
        publisher_user_id: owner_user_id,
        publisher_display_name: profile?.display_name ?? '',
        publisher_username: profile?.username ?? '',
        publisher_avatar_url: profile?.avatar_url ?? null,
        publisher_badge_type: db(publisher_badges).get(owner_user_id)?.badge_type ?? null,
      };
    }),
);

export const list_my_publisher_stream_schedule_reminders = rpc({}, ({ db, me: user_id }) =>
  db(publisher_stream_schedule_reminders)
    .where({ user_id })
    .map(reminder => ({
      ...reminder,
      scheduled_at: db(publisher_stream_schedules).get(reminder.schedule_id)!.scheduled_start_at,
    })),
);

export const set_publisher_stream_schedule_reminder = rpc(
  { target_schedule_id: uuid, target_enabled: bool, target_minutes_before: int, target_channel: text },
  ({ db, me: user_id }, { target_schedule_id: schedule_id, target_enabled: enabled, target_minutes_before }) => {
    const schedule =
      listUpcoming(db, user_id).find(({ id }) => id === schedule_id) ?? fail('SCHEDULE_NOT_FOUND', 'P0002');
    const reminder = db(publisher_stream_schedule_reminders).upsert({
      ...{ schedule_id, user_id, enabled, minutes_before: target_minutes_before },
      delivery_status: enabled ? 'pending' : 'cancelled',
    });
    return { ...reminder, scheduled_at: schedule.scheduled_start_at };
  },
);

export const remindOfStreams = every(1_000, ({ db }) => {
  for (const reminder of db(publisher_stream_schedule_reminders).where({ delivery_status: 'pending' })) {
    const { schedule_id, user_id: recipient_id, minutes_before } = reminder;
    const { title, owner_user_id, scheduled_start_at } = db(publisher_stream_schedules).get(schedule_id)!;
    if (Date.parse(scheduled_start_at) - minutes_before * 60_000 > Date.now()) continue;
    db(publisher_stream_schedule_reminders).update(
      { schedule_id, user_id: recipient_id },
      { delivery_status: 'delivered' },
    );
    notify(db, {
      ...{ recipient_id, actor_id: owner_user_id, notification_type: 'event_reminder', category: 'event' },
      ...{ title, preview: 'This stream begins soon.', context_kind: 'profile', context_label: '' },
      ...{ source_event_id: `event-reminder:${schedule_id}`, deep_link: `zuvan://user/${owner_user_id}` },
      safe_metadata: { event_title: title, starts_at: scheduled_start_at },
    });
  }
});
