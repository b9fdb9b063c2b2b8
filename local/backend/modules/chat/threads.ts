import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { canSendIn, canViewChannel, channels, membership } from '../communities/communities.ts';
import { hasBlocked } from '../people/relations.ts';
import { type Message, messages, requireMessage } from './messages.ts';
import { postMessage } from './sending.ts';

/** A side conversation on one message. Its replies are messages that carry the thread's id and answer that message. */
export const message_threads = beyond(
  table(
    {
      id,
      community_id: uuid.refs('communities', 'cascade'),
      channel_id: uuid.refs('channels', 'cascade'),
      parent_message_id: uuid.unique.refs('messages', 'cascade'),
      name: text,
      created_by: uuid.refs('profiles', 'cascade'),
      created_at: now,
      archived_at: time.null,
    },
    {
      read: (thread, who, db) => {
        const channel = db(channels).get(thread.channel_id);
        return channel !== undefined && canViewChannel(db, channel, who.uid);
      },
    },
  ),
);
type Thread = Row<typeof message_threads>;
export const thread_read_states = table({
  thread_id: uuid.pk.refs('message_threads', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  last_read_at: now,
});

function requireThread(db: Database, thread_id: string, viewer: string): Thread {
  const thread = db(message_threads).get(thread_id) ?? fail('THREAD_NOT_FOUND', '42501');
  requireMessage(db, thread.parent_message_id, viewer);
  return thread;
}

export const open_or_create_thread = rpc(
  {
    target_community_id: uuid,
    target_channel_id: uuid,
    target_parent_message_id: uuid,
    thread_name: text,
  },
  ({ db, me }, args) => {
    const { message, channel } = requireMessage(db, args.target_parent_message_id, me);
    if (channel.id !== args.target_channel_id || message.thread_id) return fail('THREAD_PARENT_INVALID', '23514');
    const existing = db(message_threads).find({ parent_message_id: message.id });
    if (existing) return existing;
    if (message.deleted_at || !canSendIn(db, channel, me)) return fail('THREAD_CREATE_FORBIDDEN', '42501');
    return db(message_threads).insert({
      community_id: channel.community_id,
      channel_id: channel.id,
      parent_message_id: message.id,
      name: args.thread_name.trim().slice(0, 100) || 'Message thread',
      created_by: me,
    });
  },
);

/** Members who have never opened a thread have read what was there when they joined. */
function summarize(db: Database, { id: thread_id, community_id }: Thread, viewer: string) {
  const replies = db(messages).where({ thread_id, deleted_at: null });
  const seen = db(thread_read_states).find({ thread_id, user_id: viewer })?.last_read_at;
  const readUntil = seen ?? membership(db, community_id, viewer)?.joined_at;
  const isNew = (reply: Message) =>
    readUntil !== undefined &&
    reply.author_id !== viewer &&
    !hasBlocked(db, viewer, reply.author_id) &&
    reply.created_at > readUntil;
  return {
    replyCount: replies.length,
    unreadCount: replies.filter(isNew).length,
    lastReplyAt: replies.at(-1)?.created_at ?? null,
    /** The latest to answer, at most three. */
    ...beyond({ authorIds: [...new Set(replies.map(reply => reply.author_id).reverse())].slice(0, 3) }),
  };
}

export function threadOn(db: Database, parent_message_id: string, viewer: string) {
  const thread = db(message_threads).find({ parent_message_id });
  return thread ? summarize(db, thread, viewer) : null;
}

export const get_thread_summary = rpc({ target_thread_id: uuid }, ({ db, me }, args) =>
  summarize(db, requireThread(db, args.target_thread_id, me), me),
);

export const noteThreadRead = (db: Database, thread_id: string, user_id: string) =>
  db(thread_read_states).upsert({ thread_id, user_id, last_read_at: currentTime() });

export const mark_thread_read = rpc({ target_thread_id: uuid }, ({ db, me }, { target_thread_id: thread_id }) => {
  requireThread(db, thread_id, me);
  noteThreadRead(db, thread_id, me);
});

export const send_thread_message = rpc(
  { target_thread_id: uuid, message_body: text, target_client_message_id: text },
  ({ db, me }, args) => {
    const thread = requireThread(db, args.target_thread_id, me);
    if (thread.archived_at) return fail('THREAD_ARCHIVED');
    return postMessage(db, me, db(channels).get(thread.channel_id), {
      body: args.message_body,
      client_message_id: args.target_client_message_id,
      reply_to_message_id: thread.parent_message_id,
      thread_id: thread.id,
    });
  },
);
