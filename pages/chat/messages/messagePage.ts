import type { ChannelMessage } from './channelMessage.ts';

/** Asks for a page of a channel, the newest without further fields. */
export interface MessageQuery {
  communityId: string;
  channelId: string;
  /** At most 100; 50 when absent. */
  limit?: number;
  /** Only messages before this place in the channel. */
  beforeSequence?: number;
  /** The messages that follow this place, beginning with the next one. */
  afterSequence?: number;
  /** Only messages created earlier: for those that have no sequence. */
  before?: string;
  /** A thread's messages instead of the channel's own. */
  threadId?: string;
  /** Put before a newest page that doesn't hold it. */
  includeMessageId?: string;
}

export interface MessagePage {
  /** The oldest first. */
  readonly items: readonly ChannelMessage[];
  /** The creation time of the oldest message when there are older ones. */
  readonly nextCursor: string | null;
  readonly previousCursor: null;
  /** More lie beyond the page in the direction that was asked for. */
  readonly hasMore: boolean;
  readonly limit: number;
}
