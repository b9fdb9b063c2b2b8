/** Tells the backend how far somebody has read. */
export interface ChannelReadPosition {
  /** Never goes back; what can't be told now is told with the next message. */
  markRead(place: { channelId: string; messageId: string }): Promise<void>;
}

export declare const channelReadPosition: ChannelReadPosition;
