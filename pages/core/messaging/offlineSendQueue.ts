export interface ChannelMessageInput {
  communityId: string;
  channelId: string;
  authorId: string;
  body: string;
  attachmentIds?: string[];
  clientMessageId: string;
  replyToMessageId?: string;
  feedAudience?: string;
  localOrder: number;
}

export interface OfflineQueueFailure {
  ok: false;
  error: { code: 'QUEUE_FULL' | 'QUEUE_CANCELED'; message: string };
}

export interface OfflineQueueSnapshot {
  channelKey: string;
  pending: boolean;
  pendingCount: number;
  totalPending: number;
  nextLocalOrder: number;
  maxPendingPerChannel: number;
  maxPendingTotal: number;
}

/** Sends each channel's messages one after another, and waits for the connection. Held in memory only. */
export interface OfflineSendQueue {
  /** Asking again for a message that is still pending answers the running operation. */
  enqueue<Result, Input extends ChannelMessageInput>(
    input: Input,
    send: (input: Input) => Promise<Result>,
  ): Promise<Result | OfflineQueueFailure>;
  cancelPending(entryId: string): boolean;
  nextLocalOrder(communityId: string, channelId: string): number;
  getSnapshot(communityId: string, channelId: string): OfflineQueueSnapshot;
  getGlobalSnapshot(): Pick<OfflineQueueSnapshot, 'totalPending' | 'maxPendingTotal' | 'maxPendingPerChannel'>;
}

export declare const offlineSendQueue: OfflineSendQueue;
