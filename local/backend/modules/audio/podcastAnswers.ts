import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import {
  type Caller,
  changed,
  currentTime,
  fail,
  formed,
  id,
  now,
  table,
  text,
  time,
  uuid,
} from '../../core/schema.ts';
import { keepHiddenText } from '../account/moderationDecisions.ts';
import { audit_log } from '../communities/auditLog.ts';
import { may } from '../communities/communities.ts';
import { isRestricted } from '../communities/memberRestrictions.ts';
import type { PermissionKey } from '../communities/permissions.ts';
import { areApart } from '../people/relations.ts';
import { podcast_community_settings, podcast_episodes, seesEpisode, shortestReason } from './podcastEpisodes.ts';

const episode_id = uuid.refs('podcast_episodes', 'cascade');

/** Members answer what is out, unless its author and they have fallen out or they only read for a while. */
function mayAnswer(db: Database, key: PermissionKey, episode_id: string, user_id: string | null): boolean {
  const episode = db(podcast_episodes).get(episode_id);
  if (episode?.status !== 'published' || user_id === null) return false;
  const { community_id, author_user_id } = episode;
  const isKeptOut = isRestricted(db, 'timeout', { community_id, user_id }) || areApart(db, author_user_id, user_id);
  return !isKeptOut && may(db, user_id, key, { community_id });
}

const seesIt = (db: Database, episode_id: string, user: string | null): boolean => {
  const episode = db(podcast_episodes).get(episode_id);
  return episode !== undefined && seesEpisode(db, episode, user);
};

function mayReact({ episode_id, user_id }: { episode_id: string; user_id: string }, { uid }: Caller, db: Database) {
  return user_id === uid && mayAnswer(db, 'reactToPodcasts', episode_id, uid);
}

export const podcast_episode_reactions = table(
  { id, episode_id, user_id: uuid.refs('profiles', 'cascade'), emoji: formed(/^.{1,32}$/s), created_at: now },
  {
    unique: [['episode_id', 'user_id', 'emoji']],
    read: ({ episode_id }, who, db) => seesIt(db, episode_id, who.uid),
    insert: mayReact,
    // Whoever reacts twice with the same.
    update: mayReact,
    delete: ({ user_id }, { uid }) => user_id === uid,
  },
);

export const podcast_episode_comments = table(
  {
    id,
    episode_id,
    author_id: uuid.null.refs('profiles', 'set null'),
    reply_to_comment_id: uuid.null.refs('podcast_episode_comments', 'set null'),
    body: formed(/^\s*\S.{0,3999}$/s),
    created_at: now,
    updated_at: changed,
    deleted_at: time.null,
  },
  {
    read: ({ episode_id, author_id }, { uid }, db) =>
      (author_id !== null && author_id === uid) ||
      (seesIt(db, episode_id, uid) && !(author_id !== null && uid !== null && areApart(db, author_id, uid))),
    // Whoever looks at a comment has to hear that it is gone, but no longer what it said.
    hidden: ({ deleted_at }) => (deleted_at === null ? [] : ['body']),
    insert: ({ episode_id, author_id, reply_to_comment_id }, { uid }, db): boolean =>
      author_id === uid &&
      mayAnswer(db, 'commentOnPodcasts', episode_id, uid) &&
      takesComments(db, episode_id) &&
      (reply_to_comment_id === null || db(podcast_episode_comments).has({ id: reply_to_comment_id, episode_id })),
    update: (comment, { uid }, db): boolean => {
      const stored = db(podcast_episode_comments).get(comment.id);
      if (comment.author_id !== uid || stored?.author_id !== uid || stored.deleted_at !== null) return false;
      if (stored.episode_id !== comment.episode_id) return false;
      return stored.body === comment.body || mayAnswer(db, 'commentOnPodcasts', comment.episode_id, uid);
    },
  },
);

function takesComments(db: Database, episode_id: string): boolean {
  const community_id = db(podcast_episodes).get(episode_id)?.community_id ?? '';
  return db(podcast_community_settings).get(community_id)?.comments_enabled ?? true;
}

export const moderate_podcast_comment = rpc(
  { target_comment_id: uuid, moderation_reason: text },
  ({ db, me }, { target_comment_id: id, moderation_reason }) => {
    const comment = db(podcast_episode_comments).get(id);
    if (!comment || comment.deleted_at !== null) return fail('COMMENT_NOT_FOUND');
    const { community_id, title: place } = db(podcast_episodes).need(comment.episode_id);
    if (!may(db, me, 'moderatePodcastComments', { community_id })) fail('PERMISSION_DENIED', '42501');
    const reason = moderation_reason.trim();
    if (reason.length < shortestReason) fail('REASON_REQUIRED', '23514');
    db(podcast_episode_comments).update({ id }, { deleted_at: currentTime() });
    const said = { user_id: comment.author_id, text: comment.body, place, resource_id: id, community_id };
    keepHiddenText(db, { ...said, reason, decided_by: me });
    db(audit_log).insert({
      community_id,
      actor_id: me,
      action_type: 'moderation_action',
      target_type: 'podcast_comment',
      target_id: id,
      reason,
    });
    return true;
  },
);
