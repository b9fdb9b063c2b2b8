import type { Database } from '../../core/database.ts';
import { topic } from '../../core/module.ts';
import { id, int, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { sharesReadReceipts } from '../people/privacy.ts';
import { areApart } from '../people/relations.ts';

export const direct_conversations = table(
  { id, created_at: now, updated_at: now },
  { read: (conversation, who, db) => takesPart(db, conversation.id, who.uid) },
);

/** One row for each of the two, with what this person set for the conversation. */
export const direct_conversation_participants = table(
  {
    conversation_id: uuid.pk.refs('direct_conversations', 'cascade'),
    user_id: uuid.pk.refs('profiles', 'cascade'),
    /** A stranger's message waits as a request; declining it archives it. */
    acceptance_state: oneOf('accepted', 'pending').default('accepted'),
    last_read_at: time.null,
    last_read_message_id: uuid.null.refs('direct_messages', 'set null'),
    muted_until: time.null,
    archived_at: time.null,
    pinned_at: time.null,
  },
  {
    read: (participant, who, db): boolean => takesPart(db, participant.conversation_id, who.uid),
    hidden: ({ user_id }, who, db) =>
      user_id === who.uid || sharesReadReceipts(db, user_id) ? [] : ['last_read_at', 'last_read_message_id'],
  },
);

export const direct_messages = table(
  {
    id,
    conversation_id: uuid.refs('direct_conversations', 'cascade'),
    author_id: uuid.refs('profiles', 'cascade'),
    body: text.null,
    reply_to_message_id: uuid.null.refs('direct_messages', 'set null'),
    client_message_id: text.null,
    created_at: now,
    updated_at: now,
    edited_at: time.null,
    deleted_at: time.null,
  },
  {
    unique: [['author_id', 'client_message_id']],
    read: (message, who, db) => takesPart(db, message.conversation_id, who.uid),
  },
);
export type DirectMessage = Row<typeof direct_messages>;

/** A file as whoever sends a message describes it. */
export interface SentFile {
  id: string;
  storage_path: string;
  file_name: string;
  mime_type: string;
  size_bytes: number;
  width: number | null;
  height: number | null;
}

export const direct_message_attachments = table(
  {
    id,
    message_id: uuid.refs('direct_messages', 'cascade'),
    url: text.null,
    storage_path: text.null.unique,
    file_name: text.null,
    mime_type: text.null,
    file_size: int.null,
    size_bytes: int.null,
    width: int.null,
    height: int.null,
    created_at: now,
  },
  {
    read: (file, who, db) => isInOwnConversation(db, file.message_id, who.uid),
    insert: (file, who, db) => db(direct_messages).get(file.message_id)?.author_id === who.uid,
  },
);

export const direct_message_reactions = table(
  {
    id,
    message_id: uuid.refs('direct_messages', 'cascade'),
    user_id: uuid.refs('profiles', 'cascade'),
    emoji: text,
    created_at: now,
  },
  {
    unique: [['message_id', 'user_id', 'emoji']],
    read: (reaction, who, db) => isInOwnConversation(db, reaction.message_id, who.uid),
    insert: ({ message_id, user_id }, who, db) =>
      user_id === who.uid && isInOwnConversation(db, message_id, user_id) && !isCutOff(db, message_id, user_id),
    delete: (reaction, who) => reaction.user_id === who.uid,
  },
);

export function takesPart(db: Database, conversation_id: string, user: string | null): boolean {
  return user !== null && db(direct_conversation_participants).has({ conversation_id, user_id: user });
}
function isInOwnConversation(db: Database, message_id: string, user: string | null): boolean {
  const message = db(direct_messages).get(message_id);
  return message !== undefined && takesPart(db, message.conversation_id, user);
}

/** One of the two has blocked the other: then old messages carry nothing new either. */
export function isCutOff(db: Database, message_id: string, user: string): boolean {
  const { conversation_id } = db(direct_messages).need(message_id);
  return db(direct_conversation_participants)
    .where({ conversation_id })
    .some(participant => areApart(db, participant.user_id, user));
}

export const typingInConversation = topic('dm:conversation:', (conversation, who, db) =>
  takesPart(db, conversation, who.uid),
);
