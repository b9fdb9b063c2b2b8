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

/** Answers false for what it has seen, and forgets the oldest beyond its capacity. */
function createBoundedSet(capacity: number) {
  const seen = new Set<string>();
  return {
    has: (value: string) => seen.has(value),
    add(value: string) {
      seen.add(value);
      const [oldest] = seen;
      if (seen.size > capacity && oldest !== undefined) seen.delete(oldest);
    },
    clear: () => seen.clear(),
    size: () => seen.size,
  };
}

/** Each de-duplicator serves one subscription; clear it when subscribing again. */
export function createInsertDeduper(capacity = 500) {
  const ids = createBoundedSet(capacity);
  const clientIds = createBoundedSet(capacity);
  return {
    clear() {
      ids.clear();
      clientIds.clear();
    },
    shouldProcessInsert({ id, clientMessageId }: { id: string; clientMessageId?: string | null }): boolean {
      if (ids.has(id) || (clientMessageId && clientIds.has(clientMessageId))) return false;
      ids.add(id);
      if (clientMessageId) clientIds.add(clientMessageId);
      return true;
    },
  };
}

export function createIdDeduper(capacity = 1_000) {
  const ids = createBoundedSet(capacity);
  return {
    clear: ids.clear,
    size: ids.size,
    shouldProcess(id: string | null | undefined): boolean {
      if (!id || ids.has(id)) return false;
      ids.add(id);
      return true;
    },
  };
}

/** Also drops what arrives after something newer of the same message. */
export function createRealtimeEventDeduper(capacity = 1_000) {
  const eventIds = createBoundedSet(capacity);
  const deleted = new Set<string>();
  const latest = new Map<string, number>();
  return {
    clear() {
      eventIds.clear();
      deleted.clear();
      latest.clear();
    },
    shouldProcessEvent(event: RealtimeMessageEvent): EventVerdict {
      if (eventIds.has(event.eventId)) return { shouldProcess: false, reason: 'duplicate_event' };
      eventIds.add(event.eventId);
      const message = [event.communityId, event.channelId, event.messageId].join(':');
      const time = Date.parse(event.serverTimestamp) || 0;
      const isDelete = event.type === 'message:delete';
      if (!isDelete && deleted.has(message)) return { shouldProcess: false, reason: 'older_than_delete' };
      if (time > 0 && time < (latest.get(message) ?? 0)) return { shouldProcess: false, reason: 'older_than_current' };
      if (isDelete) deleted.add(message);
      latest.set(message, time || Date.now());
      return { shouldProcess: true };
    },
  };
}

export function buildRealtimeEventId(event: Omit<RealtimeMessageEvent, 'eventId'>): string {
  const { type, communityId, channelId, messageId, serverTimestamp, sequence, clientMessageId } = event;
  return [
    type,
    communityId,
    channelId,
    messageId,
    serverTimestamp || 'unknown-timestamp',
    sequence == null ? 'no-sequence' : `seq-${sequence}`,
    clientMessageId ? `client-${clientMessageId}` : 'no-client',
  ].join(':');
}

/** Whether something happened so shortly before now that doing it again can wait. */
export const isRecentTimestamp = (timeMs: number, nowMs = Date.now(), windowMs = 1_200): boolean =>
  timeMs > 0 && nowMs - timeMs < windowMs;
