export interface RealtimeMessageEvent {
  eventId: string;
  type: 'message:new' | 'message:update' | 'message:delete';
  communityId: string;
  channelId: string;
  messageId: string;
  /** ISO 8601. */
  serverTimestamp: string;
  sequence: number | null;
  clientMessageId?: string;
}

export type EventVerdict =
  | { shouldProcess: true }
  | { shouldProcess: false; reason: 'duplicate_event' | 'older_than_delete' | 'older_than_current' };

/** Each de-duplicator serves one subscription; clear it when subscribing again. */
export declare function createInsertDeduper(capacity?: number): {
  clear(): void;
  shouldProcessInsert(message: { id: string; clientMessageId?: string | null }): boolean;
};

export declare function createIdDeduper(capacity?: number): {
  clear(): void;
  shouldProcess(id: string | null | undefined): boolean;
  size(): number;
};

export declare function createRealtimeEventDeduper(capacity?: number): {
  clear(): void;
  shouldProcessEvent(event: RealtimeMessageEvent): EventVerdict;
};

export declare function buildRealtimeEventId(event: Omit<RealtimeMessageEvent, 'eventId'>): string;

export declare function isRecentTimestamp(timeMs: number, nowMs?: number, windowMs?: number): boolean;
