import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { int, list, time, uuid } from '../../core/schema.ts';
import { attachments } from '../chat/attachments.ts';
import { content_mentions } from '../chat/mentions.ts';
import { type Message, messages } from '../chat/messages.ts';
import { countReactions } from '../chat/reactions.ts';
import { saved_messages } from '../chat/saved.ts';
import { read_states } from '../chat/unread.ts';
import { follows } from '../people/relations.ts';
import { commentsFor } from './comments.ts';
import { compare, feedOf, isInFeed, isUnread } from './posts.ts';

const mostSources = 200;

/** A post as its reader finds it in the home feed. */
export function describePost(db: Database, message: Message, reader: string) {
  const { id: message_id, community_id, channel_id, author_id, created_at } = message;
  const mentioned_user_ids = db(content_mentions)
    .where({ source_id: message_id })
    .map(mention => mention.mentioned_user_id);
  const isFollowed = [author_id, ...mentioned_user_ids].some(person => follows(db, reader, person));
  const reactions = countReactions(db, message_id, reader);
  const comments = commentsFor(db, message_id, reader);
  const views = db(read_states)
    .where({ channel_id })
    .filter(state => state.user_id !== author_id && state.last_read_at >= created_at);
  return {
    message_id,
    community_id,
    channel_id,
    author_id,
    mentioned_user_ids,
    created_at,
    source: isFollowed ? 'following' : 'popular_feed',
    title: null,
    // As little of a file as is promised, so that nobody here relies on more.
    attachments: db(attachments)
      .where({ message_id })
      .map(({ id, storage_path, public_url, thumbnail_url, mime_type, file_name, width, height, scan_status }) => ({
        id,
        storage_path,
        public_url,
        thumbnail_url,
        mime_type,
        file_name,
        width,
        height,
        scan_status,
      })),
    reactions: reactions.map(({ reaction_count: count, ...reaction }) => ({ ...reaction, count })),
    view_count: views.length,
    comment_count: comments.length,
    commenter_ids: [...new Set(comments.map(comment => comment.author_id))],
    comment_preview: comments.slice(0, 2),
    popularity_score: reactions.reduce((sum, { reaction_count }) => sum + reaction_count, 2 * comments.length),
    is_unread: isUnread(db, message, reader),
    is_saved: db(saved_messages).has({ user_id: reader, message_id }),
  };
}

export const list_mention_feed = rpc(
  { cursor_created_at: time.null, cursor_message_id: uuid.null, result_limit: int },
  ({ db, me }, { cursor_created_at: created_at, cursor_message_id: id, result_limit }) => {
    const last = created_at && id ? { created_at, id } : undefined;
    const rest = feedOf(db, me).filter(message => !last || compare(message, last) < 0);
    return rest.slice(0, result_limit).map(message => describePost(db, message, me));
  },
);

/** What has left the feed is missing from the answer. */
export const list_mention_feed_sources = rpc({ target_message_ids: list(uuid) }, ({ db, me }, { target_message_ids }) =>
  target_message_ids
    .slice(0, mostSources)
    .filter(message => isInFeed(db, message, me))
    .map(message => describePost(db, db(messages).need(message), me)),
);
