import type { Database } from '../../core/database.ts';
import { bool, currentTime, id, int, list, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { channels } from '../communities/communities.ts';
import { isHeard } from './audio.ts';

const ofCommunity = uuid.refs('communities', 'cascade');
const ofProgram = uuid.refs('radio_programs', 'cascade');

/** Kept with the community's own settings. Without a row the defaults count. */
export const radio_community_settings = table(
  {
    community_id: ofCommunity.pk,
    schedule_timezone: text.default('UTC'),
    listener_chat_enabled: bool.default(false),
    listener_chat_channel_id: uuid.null.refs('channels', 'set null'),
    announcements_enabled: bool.default(true),
    default_host_role: oneOf('owner', 'host').default('host'),
    schedule_visibility: oneOf('members', 'public').default('public'),
    listener_rules: text.default(''),
    created_at: now,
    updated_at: now,
  },
  { read: isHeard },
);

/** Opens the chat of the station's listeners when it is first wanted. */
export function keepRadioSettings(db: Database, community_id: string, settings: Record<string, unknown>): void {
  const isChatWanted = settings.listenerChatEnabled !== false;
  const known = db(radio_community_settings).get(community_id)?.listener_chat_channel_id;
  const chat = { community_id, name: 'chat', position: 0, public_read_enabled: false };
  db(radio_community_settings).upsert({
    community_id,
    listener_chat_channel_id: known ?? (isChatWanted ? db(channels).insert(chat).id : null),
    schedule_timezone: String(settings.scheduleTimezone ?? 'UTC'),
    listener_chat_enabled: isChatWanted,
    default_host_role: settings.defaultHostRole === 'owner' ? 'owner' : 'host',
    schedule_visibility: settings.scheduleVisibility === 'members' ? 'members' : 'public',
    listener_rules: String(settings.listenerRules ?? ''),
    updated_at: currentTime(),
  });
}

/** The shows of a station, which come back each week. */
export const radio_programs = table(
  {
    id,
    community_id: ofCommunity,
    title: text,
    description: text.default(''),
    host_user_id: uuid.null.refs('profiles', 'set null'),
    created_by: uuid.null.refs('profiles', 'set null'),
    slug: text.null,
    cover_url: text.null,
    cover_storage_path: text.null,
    tags: list(text).default(() => []),
    default_duration_minutes: int.default(60),
    is_active: bool.default(true),
    created_at: now,
    updated_at: now,
  },
  { read: isHeard },
);

export const radio_program_schedules = table(
  {
    id,
    program_id: ofProgram,
    community_id: ofCommunity,
    /** 0 is Sunday. */
    weekday: int,
    starts_at_local: text,
    duration_minutes: int,
    timezone: text.default('UTC'),
    effective_from: time.null,
    effective_until: time.null,
    is_active: bool.default(true),
    created_by: uuid.null.refs('profiles', 'set null'),
    created_at: now,
    updated_at: now,
  },
  { read: isHeard },
);

export const radio_program_hosts = table(
  {
    id,
    program_id: ofProgram,
    user_id: uuid.refs('profiles', 'cascade'),
    host_role: oneOf('producer', 'host', 'co_host').default('host'),
    assigned_by: uuid.null.refs('profiles', 'set null'),
    assigned_at: now,
  },
  {
    unique: [['program_id', 'user_id']],
    read: ({ program_id }, who, db): boolean => {
      const program = db(radio_programs).get(program_id);
      return program !== undefined && isHeard(program, who, db);
    },
  },
);

export const radio_announcements = table(
  {
    id,
    community_id: ofCommunity,
    author_id: uuid.null.refs('profiles', 'set null'),
    body: text,
    published_at: now,
    created_at: now,
  },
  { read: isHeard },
);
