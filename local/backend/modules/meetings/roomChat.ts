import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, list, text, uuid } from '../../core/schema.ts';
import { messages } from '../chat/messages.ts';
import { postMessage } from '../chat/sending.ts';
import { message_threads, noteThreadRead } from '../chat/threads.ts';
import { noteRead } from '../chat/unread.ts';
import { canSendIn, canViewChannel, channels, isMember } from '../communities/communities.ts';
import { mayWriteIn, ownMeetingIn } from './besideMeeting.ts';
import { type MeetingRoom, meeting_rooms } from './rooms.ts';

/** The channel in which a room's people write, for those who may read there. */
export function chatOf(db: Database, room: MeetingRoom, user: string) {
  const channel = db(channels).get(room.linked_chat_channel_id ?? '');
  return channel && (canViewChannel(db, channel, user) || ownMeetingIn(db, room, user)) ? channel : undefined;
}

function requireChat(db: Database, room_id: string, user: string) {
  const room = db(meeting_rooms).get(room_id) ?? fail('MEETING_ROOM_NOT_FOUND');
  const channel = chatOf(db, room, user) ?? fail('MEETING_CHAT_CONTEXT_MISSING');
  return { room, channel, thread: db(message_threads).get(room.linked_chat_thread_id ?? '') };
}

/** Where the people of a room write to each other, also long after a meeting. */
export const get_meeting_chat_context = rpc(
  { target_room_id: uuid, target_session_id: uuid.null },
  ({ db, me }, { target_room_id: roomId, target_session_id: sessionId }) => {
    const { room, channel, thread } = requireChat(db, roomId, me);
    // Inside, the meeting decides who writes; outside, the channel does.
    const isInside = ownMeetingIn(db, room, me) !== undefined;
    return {
      roomId,
      sessionId,
      communityId: room.community_id,
      channelId: channel.id,
      threadId: thread?.id ?? null,
      contextKind: thread ? 'dedicated_thread' : 'linked_channel',
      title: thread?.name ?? channel.name,
      preserveAfterMeeting: true,
      canRead: true,
      canWrite: isInside ? mayWriteIn(db, room, me) : canSendIn(db, channel, me),
      isGuest: !isMember(db, room.community_id, me),
      guestAccessExpiresAt: null,
    };
  },
);

/** What people write beside a meeting stands in its channel, or in the thread there that belongs to the room. */
export const send_meeting_chat_message = rpc(
  {
    target_room_id: uuid,
    target_session_id: uuid.null,
    message_body: text,
    target_client_message_id: text.default(''),
    target_reply_to_message_id: uuid.null,
    target_attachment_ids: list(uuid).default(() => []),
  },
  ({ db, me }, args) => {
    const { room, channel, thread } = requireChat(db, args.target_room_id, me);
    const isInside = ownMeetingIn(db, room, me) !== undefined;
    if (isInside && !mayWriteIn(db, room, me)) fail('MESSAGE_SEND_FORBIDDEN', '42501');
    const message = postMessage(db, me, channel, {
      body: args.message_body,
      client_message_id: args.target_client_message_id,
      reply_to_message_id: args.target_reply_to_message_id ?? thread?.parent_message_id ?? null,
      attachments: args.target_attachment_ids,
      isBesideMeeting: isInside,
      ...(thread && { thread_id: thread.id }),
    });
    return [message];
  },
);

/** Answers whether there was anything to read. */
export const mark_meeting_chat_read = rpc(
  { target_room_id: uuid, target_session_id: uuid.null, target_last_read_message_id: uuid.null },
  ({ db, me }, { target_room_id, target_last_read_message_id }) => {
    const { channel, thread } = requireChat(db, target_room_id, me);
    const message = db(messages).get(target_last_read_message_id ?? '');
    if (message?.channel_id !== channel.id) return false;
    if (thread) noteThreadRead(db, thread.id, me);
    else noteRead(db, me, message);
    return true;
  },
);
