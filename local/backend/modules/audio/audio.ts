import type { Database } from '../../core/database.ts';
import {
  bool,
  type Caller,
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
import { communities, isMember, may } from '../communities/communities.ts';

type OfCommunity = { community_id: string };
export const isHeard = ({ community_id }: OfCommunity, who: Caller, db: Database) =>
  isMember(db, community_id, who.uid) || db(communities).get(community_id)?.visibility === 'public';
const isHosted = ({ community_id }: OfCommunity, who: Caller, db: Database) =>
  may(db, who.uid, 'hostRadio', { community_id });
const isPlanned = ({ status }: { status: string }) => status === 'draft' || status === 'scheduled';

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
    updated_at: now,
  },
  {
    read: (session, who, db) => (session.status === 'draft' ? isHosted : isHeard)(session, who, db),
    insert: (session, who, db) =>
      db(communities).get(session.community_id)?.kind === 'radio' &&
      session.host_user_id === who.uid &&
      isPlanned(session) &&
      isHosted(session, who, db),
    // What is on the air or over changes through `transition_radio_session` only.
    update: (session, who, db) => isPlanned(session) && isHosted(session, who, db),
  },
);
export type Broadcast = Row<typeof radio_sessions>;

const isOwn = (row: { user_id: string }, who: Caller) => row.user_id === who.uid;
const own = { read: isOwn, insert: isOwn, update: isOwn, delete: isOwn };
const item = {
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  item_type: oneOf('radio_session', 'podcast_episode'),
  item_id: uuid,
  created_at: now,
};

export const saved_audio_items = table(item, { ...own, unique: [['user_id', 'item_type', 'item_id']] });
export const audio_feed_read_states = table(item, { ...own, unique: [['user_id', 'item_type', 'item_id']] });
