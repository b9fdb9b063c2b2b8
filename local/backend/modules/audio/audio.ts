/*
 * Stores radio broadcasts, the teams that make them and people's own audio items, and decides who
 * may read or change each row. The rules of `radio_sessions` go by status and then ask the
 * community about membership, visibility and permissions. `runsBroadcast` draws these together
 * with the team table to tell who may change a planned broadcast. Rows that hang on a broadcast
 * are read through `hearsBroadcast`, which looks up the session first.
 */
import type { Database } from '../../core/database.ts';
import {
  bool,
  type Caller,
  changed,
  formed,
  id,
  int,
  list,
  now,
  oneOf,
  type Row,
  table,
  text,
  time,
  uuid,
} from '../../core/schema.ts';
import { communities, isMember, levelOf, may, ownsCommunity } from '../communities/communities.ts';
import type { PermissionKey } from '../communities/permissions.ts';

type OfCommunity = { community_id: string };
/**
 * Members hear their community whatever its visibility, others only a public one. A community that
 * isn't found has no visibility and so counts as not public.
 */
export const isHeard = ({ community_id }: OfCommunity, who: Caller, db: Database) =>
  isMember(db, community_id, who.uid) || db(communities).get(community_id)?.visibility === 'public';
const isHosted = ({ community_id }: OfCommunity, who: Caller, db: Database) =>
  may(db, who.uid, 'hostRadio', { community_id });
/** Some stations tell only their members what comes. */
const isExpected = (session: OfCommunity, who: Caller, db: Database) =>
  db(communities).get(session.community_id)?.type_settings.scheduleVisibility === 'members'
    ? isMember(db, session.community_id, who.uid)
    : isHeard(session, who, db);
/** Some owners plan all broadcasts themselves. */
const isPlanner = (session: OfCommunity, who: Caller, db: Database) =>
  db(communities).get(session.community_id)?.type_settings.defaultHostRole === 'owner'
    ? ownsCommunity(db, session.community_id, who.uid)
    : isHosted(session, who, db);
/**
 * Statuses without an entry, namely `live`, `ended` and `cancelled`, fall back to `isHeard` in the
 * read rule. A draft is shown only to those who may host.
 */
const readers: Partial<Record<string, typeof isHeard>> = { draft: isHosted, scheduled: isExpected };
/**
 * Inserting and updating both require this, so a row can't be created as `live`, for instance.
 */
const isPlanned = ({ status }: { status: string }) => status === 'draft' || status === 'scheduled';

/**
 * A title needs a visible character and may have up to 119 more after it: `News` passes, blanks
 * alone don't. A new row needs a community of the kind `radio` and the caller as its host.
 */
export const radio_sessions = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    channel_id: uuid.null.refs('channels', 'set null'),
    program_id: uuid.null,
    host_user_id: uuid.refs('profiles', 'cascade'),
    title: formed(/^\s*\S.{0,119}$/s),
    description: formed(/^.{0,4000}$/s).null,
    status: oneOf('draft', 'scheduled', 'live', 'ended', 'cancelled').default('scheduled'),
    starts_at: time,
    scheduled_end_at: time.null,
    actual_started_at: time.null,
    ended_at: time.null,
    listener_chat_channel_id: uuid.null.refs('channels', 'set null'),
    cover_url: text.null,
    cover_storage_path: text.null,
    stream_url: text.null,
    tags: list(text).default(() => []),
    is_featured: bool.default(false),
    listener_count: int.default(0),
    created_at: now,
    updated_at: changed,
  },
  {
    read: (session, who, db) => (readers[session.status] ?? isHeard)(session, who, db),
    insert: (session, who, db) =>
      db(communities).get(session.community_id)?.kind === 'radio' &&
      session.host_user_id === who.uid &&
      isPlanned(session) &&
      isPlanner(session, who, db),
    // What is on the air or over changes through `transition_radio_session` only, and nobody hands it to another host.
    update: (session, who, db): boolean =>
      isPlanned(session) &&
      db(radio_sessions).get(session.id)?.host_user_id === session.host_user_id &&
      runsBroadcast(db, who.uid, session),
  },
);
export type Broadcast = Row<typeof radio_sessions>;

/**
 * Has to stand above `radio_session_hosts`, which uses it while the module loads. The type below
 * may refer to that later table, because types don't depend on order.
 */
export const hostRole = oneOf('producer', 'host', 'co_host');
export type HostRole = Row<typeof radio_session_hosts>['host_role'];

/**
 * An id without a session gives false, so the lookup can't open a row by failing.
 */
export function hearsBroadcast({ radio_session_id }: { radio_session_id: string }, who: Caller, db: Database): boolean {
  const session = db(radio_sessions).get(radio_session_id);
  return session !== undefined && isHeard(session, who, db);
}

/** Who makes a broadcast together with the person who has planned it. */
export const radio_session_hosts = table(
  {
    id,
    radio_session_id: uuid.refs('radio_sessions', 'cascade'),
    user_id: uuid.refs('profiles', 'cascade'),
    host_role: hostRole.default('co_host'),
    assigned_by: uuid.null.refs('profiles', 'set null'),
    assigned_at: now,
  },
  {
    unique: [['radio_session_id', 'user_id']],
    read: hearsBroadcast,
  },
);

/**
 * Level 80 and above passes whatever the keys are; at 79 at least one of the keys must be granted.
 */
const holdsOne = (db: Database, user: string, community_id: string, keys: readonly PermissionKey[]) =>
  levelOf(db, community_id, user) >= 80 || keys.some(key => may(db, user, key, { community_id }));

/** Whoever makes a broadcast needs a role in the community that lets them. */
export const fitsHostRole = (db: Database, user: string, role: HostRole, { community_id }: OfCommunity): boolean =>
  holdsOne(db, user, community_id, [
    'manageCommunity',
    ...(role === 'producer' ? (['manageRadioHosts', 'manageRadioPrograms'] as const) : (['hostRadio'] as const)),
  ]);

/** Its host, their team and those who manage the station. Other hosts leave it alone. */
export function runsBroadcast(db: Database, user: string | null, { id, community_id, host_user_id }: Broadcast) {
  // Nobody is signed in, so there is no level, permission or team row to look up.
  if (user === null) return false;
  // Managers pass before the team is looked at, so they needn't be part of it.
  if (holdsOne(db, user, community_id, ['manageCommunity', 'manageRadioCommunity'])) return true;
  const given = db(radio_session_hosts).find({ radio_session_id: id, user_id: user })?.host_role;
  // The broadcast's own host counts as `host` even if a team row says otherwise: with a row as
  // `producer` they still need `hostRadio`, not a producer's permissions.
  const role = host_user_id === user ? 'host' : given;
  // A place in the team isn't enough by itself. A `co_host` who loses `hostRadio` in the
  // community, and has no managing right, can no longer change the broadcast.
  return role !== undefined && fitsHostRole(db, user, role, { community_id });
}

const isOwn = (row: { user_id: string }, who: Caller) => row.user_id === who.uid;
/**
 * The same test for all four operations: people see and change only their own rows.
 */
const own = { read: isOwn, insert: isOwn, update: isOwn, delete: isOwn };
/**
 * `item_id` refers to no table, because `item_type` decides which kind of item it means. Deleting
 * an item therefore doesn't remove these rows, while deleting the profile does.
 */
const item = {
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  item_type: oneOf('radio_session', 'podcast_episode'),
  item_id: uuid,
  created_at: now,
};

/**
 * The type is part of the key, so a session and an episode with the same id could both be saved,
 * but neither of them twice.
 */
export const saved_audio_items = table(item, { ...own, unique: [['user_id', 'item_type', 'item_id']] });
/**
 * Has the same columns and rules in a table of its own, so a row here is independent of whether
 * the item is saved. There is no flag: the row's presence is the state.
 */
export const audio_feed_read_states = table(item, { ...own, unique: [['user_id', 'item_type', 'item_id']] });
