import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, list, now, table, text, uuid } from '../../core/schema.ts';
import { communities, may } from '../communities/communities.ts';
import { mayWriteBeside } from '../meetings/besideMeeting.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { nameOf } from '../people/profiles.ts';
import { isReadable, type Message, placeOf, requireMessage } from './messages.ts';
import { touchFeedEntry } from './publications.ts';

export const message_reactions = table({
  message_id: uuid.pk.refs('messages', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  emoji: text,
  created_at: now,
});

/** Tells live readers that the reactions of a message changed; they ask for the counts themselves. */
export const message_reaction_activity = table(
  { message_id: uuid.pk.refs('messages', 'cascade'), updated_at: now },
  { read: (activity, who, db) => isReadable(db, activity.message_id, who.uid) },
);

export function countReactions(db: Database, message_id: string, viewer: string | null) {
  const byEmoji = Map.groupBy(db(message_reactions).where({ message_id }), reaction => reaction.emoji);
  return [...byEmoji].map(([emoji, reactions]) => ({
    message_id,
    emoji,
    reaction_count: reactions.length,
    reacted_by_current_user: reactions.some(reaction => reaction.user_id === viewer),
  }));
}

export const list_message_reaction_summaries = rpc({ target_message_ids: list(uuid) }, ({ db, uid }, args) => {
  const readable = args.target_message_ids.slice(0, 100).filter(message => isReadable(db, message, uid));
  return readable.flatMap(message => countReactions(db, message, uid));
});

/** A person has one reaction on a message: another emoji takes its place. */
export const set_message_reaction = rpc(
  { target_message_id: uuid, target_emoji: text, target_reacted: bool },
  ({ db, me: user_id }, { target_message_id: message_id, target_emoji: emoji, target_reacted }) => {
    const { message, channel } = requireMessage(db, message_id, user_id);
    const { community_id } = message;
    const areAllowed = db(communities).get(community_id)?.type_settings.reactionsEnabled !== false;
    const mayReact =
      may(db, user_id, 'addReactions', { community_id, channel }) || mayWriteBeside(db, channel.id, user_id);
    if (message.deleted_at || !areAllowed || !mayReact) {
      fail('MESSAGE_REACTION_FORBIDDEN', '42501');
    }
    if (!emoji.trim() || emoji.length > 64) fail('MESSAGE_REACTION_INVALID', '23514');
    if (target_reacted) react(db, message, user_id, emoji);
    else if (db(message_reactions).delete({ message_id, user_id, emoji }).length) {
      db(notifications).delete(noticeOf(message, user_id));
    }
    db(message_reaction_activity).upsert({ message_id, updated_at: currentTime() });
    touchFeedEntry(db, message_id);
    const counted = countReactions(db, message_id, user_id);
    const none = { message_id, emoji, reaction_count: 0, reacted_by_current_user: false };
    return [counted.find(reaction => reaction.emoji === emoji) ?? none];
  },
);

function noticeOf(message: Message, user: string) {
  return { source_event_id: `reaction:${message.id}:${user}`, recipient_id: message.author_id };
}

export function react(
  db: Database,
  message: Message,
  user_id: string,
  emoji: string,
  created_at = currentTime(),
): void {
  const mine = { message_id: message.id, user_id };
  const title = `${nameOf(db, user_id)} reacted with ${emoji}`;
  if (db(message_reactions).has(mine)) db(notifications).update(noticeOf(message, user_id), { title });
  else {
    notify(db, {
      ...placeOf(db, message),
      ...noticeOf(message, user_id),
      actor_id: user_id,
      notification_type: 'reaction_received',
      category: 'reaction',
      title,
      preview: excerptOf(message.body),
      created_at,
    });
  }
  db(message_reactions).upsert({ ...mine, emoji, created_at });
}
