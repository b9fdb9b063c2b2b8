import type { SharedEventSummary } from '#communities/events/sharedEventSummary.ts';
import type { MessageAttachment } from '../files/messageAttachment.ts';
import type { ChannelMessage, MessageReaction } from '../messages/channelMessage.ts';
import type { MessageThread } from '../messages/threadSummary.ts';
import type { PollDraft } from '../polls/pollDraft.ts';
import type { PollRecord } from '../polls/pollRecord.ts';

/** A file of a message as screens show it. */
export interface WorkspaceAttachment {
  readonly id: string;
  /** Channels have pictures and videos only. */
  readonly type: MessageAttachment['attachmentType'] | 'audio' | 'file';
  /** Empty until an address is known. */
  readonly url: string;
  readonly publicUrl: string | null;
  readonly thumbnailUrl: string | null;
  readonly storagePath: string;
  readonly mimeType: string;
  /** Known of files that this page has uploaded. */
  readonly sizeBytes?: number;
  readonly alt: string;
  readonly width?: number;
  readonly height?: number;
  readonly blurhashPlaceholder: string | null;
  readonly scanStatus: string;
  /** In percent, until the backend has the file and has checked it. */
  readonly uploaded?: number | undefined;
}

export const isOnItsWay = ({ uploaded }: WorkspaceAttachment): boolean => uploaded !== undefined;

/** Nobody has it any more: the page that knew it has ended, and it wasn't uploaded. */
export const isLost = (file: WorkspaceAttachment): boolean => isOnItsWay(file) && !file.url && !file.storagePath;

export interface SendAttempt {
  readonly correlationId: string;
  /** From 1. */
  readonly attemptCount: number;
  readonly retryable: boolean;
  readonly lastErrorCode?: string;
  readonly serverMessageId?: string;
}

/** Only the first is known to the backend. */
export type DeliveryStatus = 'sent' | 'queued_offline' | 'uploading' | 'sending' | 'retryable_failed' | 'failed';

export interface MessageExtras {
  readonly poll?: PollRecord | undefined;
  readonly sharedEvent?: SharedEventSummary | undefined;
  /** Absent also where the backend doesn't tell of threads. */
  readonly thread?: MessageThread | undefined;
}

/** A channel's message as pages hold it. */
export interface WorkspaceMessage extends MessageExtras {
  /** Begins with "local-" until the backend has given one. */
  readonly id: string;
  readonly clientMessageId: string | null;
  readonly channelId: string;
  readonly authorId: string;
  readonly body: string;
  readonly createdAt: string;
  readonly editedAt?: string | null | undefined;
  readonly deletedAt?: string | null | undefined;
  readonly replyToMessageId?: string | null | undefined;
  readonly threadId?: string | null | undefined;
  readonly webhookId?: string | undefined;
  readonly webhookName?: string | undefined;
  readonly feedAudience?: string | undefined;
  /** Written beside this meeting, which decides who may. */
  readonly meetingRoomId?: string | undefined;
  readonly meetingSessionId?: string | null | undefined;
  readonly attachments?: readonly WorkspaceAttachment[] | undefined;
  readonly reactions: readonly MessageReaction[];
  /** The backend's place in the channel. */
  readonly sequence: number | null;
  /** The place among this page's own messages. */
  readonly localOrder?: number | undefined;
  readonly localStatus: DeliveryStatus;
  readonly sendAttempt?: SendAttempt | undefined;
  /** What its author asks in it. Once the backend has the message, it gets the poll. */
  readonly pollDraft?: PollDraft | undefined;
  /** Its author offers it to the home feeds, too. They get it as soon as the backend has it. */
  readonly isFeedPost?: boolean | undefined;
}

/** It takes longer than its text alone would. */
export const hasFilesToUpload = ({ attachments = [] }: Pick<WorkspaceMessage, 'attachments'>): boolean =>
  attachments.some(isOnItsWay);

/** Written in this page, which knows what hangs on it. */
export const isSentHere = ({ localOrder }: Pick<WorkspaceMessage, 'localOrder'>): boolean => localOrder !== undefined;

/** A copy that has just arrived. It may not know the reactions. */
export type IncomingMessage = Omit<WorkspaceMessage, 'reactions'> & Partial<Pick<WorkspaceMessage, 'reactions'>>;

export const toWorkspaceMessage = ({ communityId: _, files, ...message }: ChannelMessage): IncomingMessage => ({
  ...message,
  ...(files && { attachments: files.map(toWorkspaceAttachment) }),
  localStatus: 'sent',
});

export const toWorkspaceAttachment = (attachment: MessageAttachment): WorkspaceAttachment => ({
  id: attachment.id,
  type: attachment.attachmentType,
  url: attachment.publicUrl ?? attachment.thumbnailUrl ?? '',
  publicUrl: attachment.publicUrl,
  thumbnailUrl: attachment.thumbnailUrl,
  storagePath: attachment.storagePath,
  mimeType: attachment.mimeType,
  alt: attachment.fileName || 'Message attachment',
  ...(attachment.width !== null && { width: attachment.width }),
  ...(attachment.height !== null && { height: attachment.height }),
  blurhashPlaceholder: attachment.blurhashPlaceholder,
  scanStatus: attachment.scanStatus,
});
