/** Subscribers set "idle" and "connecting" themselves; the client's own states give the rest. */
export type RealtimeChannelStatus = 'idle' | 'connecting' | 'connected' | 'reconnecting' | 'disconnected';

export interface ChannelMessagesOptions<Message> {
  communityId: string;
  channelId: string;
  subscriptionTopic?: string;
  /** Turns a row of the table `messages` into the message that the listeners get. */
  toMessage(row: Record<string, unknown>): Message;
  onInsert?(message: Message): void;
  onUpdate?(message: Message): void;
  /** Only the id can be relied on, and it may belong to another channel. */
  onDelete?(message: Message): void;
  onStatusChange?(status: RealtimeChannelStatus): void;
  onError?(message: string): void;
}

/** Null when the client's state changes nothing. */
export declare function mapSubscribeStatus(state: string, wasConnected: boolean): RealtimeChannelStatus | null;

/** Follows one channel's messages; replies in threads are left out. Answers the function that ends it. */
export declare function subscribeToChannelMessages<Message>(options: ChannelMessagesOptions<Message>): () => void;
