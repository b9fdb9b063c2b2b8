import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ChannelMessage } from './channelMessage.ts';
import type { MessagePage, MessageQuery } from './messagePage.ts';

export interface MessageSendInput {
  readonly communityId: string;
  readonly channelId: string;
  readonly body: string;
  /** Whoever tries again passes the same, so that the message is stored once. */
  readonly clientMessageId?: string | undefined;
  readonly replyToMessageId?: string | null | undefined;
  /** At most four. */
  readonly attachmentIds?: readonly string[] | undefined;
  /** Who also sees a message of a text channel in the feed. */
  readonly feedAudience?: string | undefined;
  readonly meetingRoomId?: string | undefined;
  readonly meetingSessionId?: string | null | undefined;
}

/** A message in the version that its user has before their eyes: null when it was never edited. */
export interface MessageVersion {
  readonly messageId: string;
  readonly expectedEditedAt?: string | null | undefined;
}

export interface MessageService {
  listMessages(query: MessageQuery): Promise<ServiceResult<MessagePage>>;
  /** Failures of the send itself are of the kind `MessageSendError`; ask `isMessageSendError`. */
  sendMessage(input: MessageSendInput): Promise<ServiceResult<ChannelMessage>>;
  /** Refused with `MESSAGE_EDIT_CONFLICT` when another window has changed the message meanwhile. */
  editMessage(
    edit: MessageVersion & { readonly body: string },
  ): Promise<ServiceResult<{ id: string; body: string; editedAt: string }>>;
  /** Refused with `MESSAGE_DELETE_CONFLICT` when another window has changed the message meanwhile. */
  deleteMessage(message: MessageVersion): Promise<ServiceResult<{ id: string; deletedAt: string }>>;
}

export declare const messageService: MessageService;
