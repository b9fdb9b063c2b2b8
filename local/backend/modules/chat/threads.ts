import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { canSendIn, canViewChannel, channels } from '../communities/communities.ts';
import { messages, requireMessage } from './messages.ts';
import { postMessage } from './sending.ts';

/** A side conversation on one message; its replies are messages that carry the thread's id. */
export const message_threads = table(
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
);
export const thread_read_states = table({
  thread_id: uuid.pk.refs('message_threads', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  last_read_at: now,
});

function requireThread(db: Database, thread_id: string, viewer: string): Row<typeof message_threads> {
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

export const get_thread_summary = rpc({ target_thread_id: uuid }, ({ db, me }, { target_thread_id: thread_id }) => {
  requireThread(db, thread_id, me);
  const replies = db(messages)
    .where({ thread_id })
    .filter(reply => !reply.deleted_at);
  const readUntil = db(thread_read_states).find({ thread_id, user_id: me })?.last_read_at ?? '';
  return {
    replyCount: replies.length,
    unreadCount: replies.filter(reply => reply.author_id !== me && reply.created_at > readUntil).length,
    lastReplyAt: replies.at(-1)?.created_at ?? null,
  };
});

export const mark_thread_read = rpc({ target_thread_id: uuid }, ({ db, me }, { target_thread_id: thread_id }) => {
  requireThread(db, thread_id, me);
  db(thread_read_states).upsert({ thread_id, user_id: me, last_read_at: currentTime() });
});

export const send_thread_message = rpc(
  { target_thread_id: uuid, message_body: text, target_client_message_id: text },
  ({ db, me }, args) => {
    const thread = requireThread(db, args.target_thread_id, me);
    if (thread.archived_at) return fail('THREAD_ARCHIVED');
    const { message_body: body, target_client_message_id: client_message_id } = args;
    return postMessage(db, me, db(channels).get(thread.channel_id), { body, client_message_id, thread_id: thread.id });
  },
);
