import { rpc } from '../../core/module.ts';
import { type Caller, currentTime, fail, id, int, now, table, text, time, uuid } from '../../core/schema.ts';
import { isHeard, radio_sessions } from './audio.ts';

const isOwn = ({ user_id }: { user_id: string }, { uid }: Caller) => user_id === uid;

export const radio_session_reminders = table(
  {
    id,
    radio_session_id: uuid.refs('radio_sessions', 'cascade'),
    user_id: uuid.refs('profiles', 'cascade'),
    remind_minutes_before: int.default(15),
    last_known_starts_at: time,
    last_known_status: text,
    last_notification_key: text.null,
    last_notified_at: time.null,
    created_at: now,
    updated_at: now,
  },
  {
    unique: [['radio_session_id', 'user_id']],
    read: isOwn,
    insert: (reminder, who, db) => {
      const session = db(radio_sessions).get(reminder.radio_session_id);
      return isOwn(reminder, who) && session?.status === 'scheduled' && isHeard(session, who, db);
    },
    delete: isOwn,
  },
);

/** True for the first of a person's devices that asks: that one tells them. */
export const claim_radio_session_reminder_event = rpc(
  { target_reminder_id: uuid, event_key: text, event_starts_at: time, event_status: text },
  ({ db, me: user_id }, { target_reminder_id: id, event_key, event_starts_at, event_status }) => {
    const reminder = db(radio_session_reminders).find({ id, user_id }) ?? fail('RADIO_REMINDER_NOT_FOUND', 'P0002');
    if (reminder.last_notification_key === event_key) return false;
    const known = { last_known_starts_at: event_starts_at, last_known_status: event_status };
    const told = { last_notification_key: event_key, last_notified_at: currentTime(), updated_at: currentTime() };
    db(radio_session_reminders).update({ id }, { ...known, ...told });
    return true;
  },
);
