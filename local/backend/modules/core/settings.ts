import { int, json, now, table, text, uuid } from '../../core/schema.ts';

type Settings = Readonly<Record<string, unknown>>;

/** What of a person's settings follows them to other devices. */
export const user_settings = table(
  {
    user_id: uuid.pk.refs('auth.users', 'cascade'),
    schema_version: int,
    theme_mode: text,
    preferred_locale: text,
    preferred_locale_mode: text,
    notification_settings: json<Settings>().null,
    translation_settings: json<Settings>().null,
    updated_at: now,
  },
  {
    read: (settings, who) => settings.user_id === who.uid,
    insert: (settings, who) => settings.user_id === who.uid,
    update: (settings, who) => settings.user_id === who.uid,
  },
);
