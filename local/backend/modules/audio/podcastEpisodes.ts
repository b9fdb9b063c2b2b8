import type { Database } from '../../core/database.ts';
import { bucket, rpc } from '../../core/module.ts';
import {
  bool,
  type Caller,
  changed,
  currentTime,
  fail,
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
import { audit_log } from '../communities/auditLog.ts';
import { communities, isMember, may, ownsCommunity } from '../communities/communities.ts';
import type { PermissionKey } from '../communities/permissions.ts';

const ofCommunity = uuid.refs('communities', 'cascade');
const hears = (db: Database, community_id: string, user: string | null) =>
  isMember(db, community_id, user) || db(communities).get(community_id)?.visibility === 'public';
const holds = (db: Database, community_id: string, user: string | null, ...keys: PermissionKey[]) =>
  keys.some(key => may(db, user, key, { community_id }));

const managesSeries = ({ community_id }: { community_id: string }, { uid }: Caller, db: Database) =>
  holds(db, community_id, uid, 'managePodcastSeries');

/** Shows that gather the episodes of a community. */
export const podcast_series = table(
  {
    id,
    community_id: ofCommunity,
    title: formed(/^\s*\S.{0,119}$/s),
    description: formed(/^.{0,1000}$/s).default(''),
    cover_url: text.null,
    cover_storage_path: text.null,
    tags: list(text).default(() => []),
    created_by: uuid.refs('profiles'),
    is_active: bool.default(true),
    created_at: now,
    updated_at: changed,
  },
  {
    read: ({ community_id }, who, db) => hears(db, community_id, who.uid),
    insert: (series, who, db) => series.created_by === who.uid && managesSeries(series, who, db),
    update: managesSeries,
  },
);

const columns = {
  id,
  community_id: ofCommunity,
  series_id: uuid.null.refs('podcast_series', 'set null'),
  author_user_id: uuid.refs('profiles', 'cascade'),
  host_user_id: uuid.null.refs('profiles', 'set null'),
  title: formed(/^\s*\S.{0,159}$/s),
  description: formed(/^.{0,12000}$/s).default(''),
  cover_url: text.null,
  cover_storage_path: text.null,
  audio_url: text.null,
  audio_storage_path: text.null,
  audio_mime_type: text.null,
  audio_size_bytes: int.null,
  duration_seconds: int.default(0),
  is_explicit: bool.default(false),
  tags: list(text).default(() => []),
  status: oneOf('draft', 'published', 'archived').default('draft'),
  published_at: time.null,
  /** Counted from who has come how far: see `listening.ts`. */
  listener_count: int.default(0).beyond,
  created_at: now,
  updated_at: changed,
};

/** What somebody may change who edits, but doesn't publish. */
const edited = ['series_id', 'host_user_id', 'title', 'description', 'is_explicit', 'tags', 'updated_at'];

export const podcast_episodes = table(columns, {
  read: (episode, who, db): boolean => seesEpisode(db, episode, who.uid),
  insert: ({ community_id, series_id, author_user_id, status, listener_count }, { uid }, db) =>
    db(communities).get(community_id)?.kind === 'podcast' &&
    author_user_id === uid &&
    status === 'draft' &&
    listener_count === 0 &&
    isOwnSeries(db, community_id, series_id) &&
    holds(db, community_id, uid, 'createPodcastDrafts', 'publishPodcasts'),
  update: (episode, who, db): boolean => mayChange(db, episode, who),
  delete: ({ community_id, status }, who, db) =>
    status !== 'published' && holds(db, community_id, who.uid, 'publishPodcasts'),
});
export type Episode = Row<typeof podcast_episodes>;

const makers = [
  'createPodcastDrafts',
  'publishPodcasts',
  'editPodcastMetadata',
  'archivePodcastEpisodes',
  'moderatePodcastEpisodes',
] as const;

/** What isn't out is seen by those who make the podcast or look after it. */
export function seesEpisode(db: Database, { community_id, status }: Episode, user: string | null): boolean {
  if (status === 'published') return hears(db, community_id, user);
  return holds(db, community_id, user, ...makers);
}

const isOwnSeries = (db: Database, community_id: string, id: string | null) =>
  id === null || db(podcast_series).has({ id, community_id });

/** Asked for the episode as it is and as it shall be: the stored one says what changes. */
function mayChange(db: Database, episode: Episode, { uid }: Caller): boolean {
  const { community_id, author_user_id, series_id, status, audio_storage_path, audio_url, duration_seconds } = episode;
  const stored = db(podcast_episodes).get(episode.id);
  // Nobody speaks in somebody else's name.
  if (stored?.community_id !== community_id || stored.author_user_id !== author_user_id) return false;
  if (!isOwnSeries(db, community_id, series_id)) return false;
  const changed = (Object.keys(columns) as (keyof Episode)[]).filter(
    name => JSON.stringify(stored[name]) !== JSON.stringify(episode[name]),
  );
  if (changed.includes('listener_count')) return false;
  const isHeard = (audio_storage_path ?? audio_url) !== null && duration_seconds > 0;
  if (changed.length && status === 'published' && !isHeard) return false;
  const isReleased = status === 'published' && changed.includes('status');
  const releaser = db(podcast_community_settings).get(community_id)?.default_publisher_role;
  if (isReleased && releaser === 'owner' && !ownsCommunity(db, community_id, uid)) return false;
  if (holds(db, community_id, uid, 'publishPodcasts')) return true;
  const edits = holds(db, community_id, uid, 'editPodcastMetadata');
  const archives = holds(db, community_id, uid, 'archivePodcastEpisodes');
  const isArchived = status === 'archived' && changed.every(name => name === 'status' || name === 'updated_at');
  if (!changed.length) return edits || archives;
  return (edits && changed.every(name => edited.includes(name))) || (archives && isArchived);
}

/** Kept with the community's own settings. Without a row the defaults count. */
export const podcast_community_settings = table(
  {
    community_id: ofCommunity.pk,
    about: text.null,
    listener_discussion_enabled: bool.default(false),
    listener_discussion_channel_id: uuid.null,
    default_publisher_role: oneOf('owner', 'publisher').default('publisher'),
    comments_enabled: bool.default(true),
    explicit_content_default: bool.default(false),
    comment_rules: text.default(''),
    created_at: now,
    updated_at: changed,
  },
  { read: ({ community_id }, who, db) => hears(db, community_id, who.uid) },
);

export function keepPodcastSettings(db: Database, community_id: string, settings: Record<string, unknown>): void {
  db(podcast_community_settings).upsert({
    community_id,
    default_publisher_role: settings.defaultPublisherRole === 'owner' ? 'owner' : 'publisher',
    comments_enabled: settings.commentsEnabled !== false,
    explicit_content_default: settings.explicitContentDefault === true,
    comment_rules: String(settings.commentRules ?? ''),
    updated_at: currentTime(),
  });
}

export const shortestReason = 10;

export const moderate_podcast_episode = rpc(
  { target_episode_id: uuid, moderation_action: oneOf('archive', 'unpublish'), moderation_reason: text },
  ({ db, me }, { target_episode_id: id, moderation_action: action, moderation_reason }) => {
    const { community_id } = db(podcast_episodes).get(id) ?? fail('EPISODE_NOT_FOUND');
    if (!holds(db, community_id, me, 'moderatePodcastEpisodes')) fail('PERMISSION_DENIED', '42501');
    const reason = moderation_reason.trim();
    if (reason.length < shortestReason) fail('REASON_REQUIRED', '23514');
    db(audit_log).insert({
      community_id,
      actor_id: me,
      action_type: 'moderation_action',
      target_type: 'podcast_episode',
      target_id: id,
      reason: `${action}: ${reason}`,
    });
    const changes =
      action === 'archive' ? { status: 'archived' as const } : { status: 'draft' as const, published_at: null };
    db(podcast_episodes).update({ id }, { ...changes, updated_at: currentTime() });
    return true;
  },
);

/** Paths are `communities/<community>/podcasts/<episode>/<folder>/<file>`. */
function episodeOf(db: Database, path: string): Episode | undefined {
  const [, community_id, , id = ''] = path.split('/');
  const episode = path.startsWith('communities/') ? db(podcast_episodes).get(id) : undefined;
  return episode?.community_id === community_id ? episode : undefined;
}

export const podcastFiles = {
  read: (path: string, who: Caller, db: Database) => {
    const episode = episodeOf(db, path);
    return episode !== undefined && seesEpisode(db, episode, who.uid);
  },
  /** Also where no episode is any more: what it leaves behind has to be removed. */
  write: (path: string, who: Caller, db: Database) => {
    const [top, community_id = ''] = path.split('/');
    return top === 'communities' && holds(db, community_id, who.uid, 'publishPodcasts');
  },
};

const mebibyte = 1_048_576;

export const podcastAudio = bucket('podcast-audio', {
  ...podcastFiles,
  maxBytes: 100 * mebibyte,
  types: ['audio/mpeg', 'audio/mp4', 'audio/ogg', 'audio/wav', 'audio/webm'],
});
