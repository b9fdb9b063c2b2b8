import { loggingService } from '#core/logging/loggingService.ts';
import {
  buildRealtimeEventId,
  createInsertDeduper,
  createRealtimeEventDeduper,
  type RealtimeMessageEvent,
} from '#core/realtime/realtimeDeduplication.ts';

interface Subject {
  id: string;
  clientMessageId?: string | null;
  sequence?: number | null;
}

const logChannel = 'realtime-deduplication';
const changes = { 'message:new': 'insert', 'message:update': 'update', 'message:delete': 'delete' } as const;
const shorten = (id: string) => id.slice(0, 8);

/** Lets each piece of news about a community's messages through once, and nothing that newer news has overtaken. */
export function createMessageNewsFilter(communityId: string) {
  const events = createRealtimeEventDeduper();
  const inserts = createInsertDeduper();
  const counts = { delivered: 0, duplicate: 0, stale: 0 };
  const community = shorten(communityId);

  return {
    accepts(type: RealtimeMessageEvent['type'], { id, clientMessageId, sequence }: Subject, time: string): boolean {
      const event = {
        type,
        communityId,
        // Of a removed message nobody knows the channel any more, and ids are unique without it.
        channelId: '',
        messageId: id,
        serverTimestamp: time,
        sequence: sequence ?? null,
        ...(clientMessageId && { clientMessageId }),
      };
      const verdict = events.shouldProcessEvent({ ...event, eventId: buildRealtimeEventId(event) });
      if (!verdict.shouldProcess) {
        counts.stale += 1;
        const fields = { reason: verdict.reason, message: shorten(id), community };
        loggingService.logInfo(`Supabase out-of-order realtime ${changes[type]} ignored`, fields, logChannel);
        return false;
      }
      if (type === 'message:new' && !inserts.shouldProcessInsert({ id, clientMessageId: clientMessageId ?? null })) {
        counts.duplicate += 1;
        const fields = { message: shorten(id), community };
        loggingService.logInfo('Supabase duplicate realtime message ignored', fields, logChannel);
        return false;
      }
      counts.delivered += 1;
      return true;
    },
    report: (): void =>
      void loggingService.logInfo(
        'Supabase message realtime subscription removed',
        { community, ...counts },
        logChannel,
      ),
  };
}
