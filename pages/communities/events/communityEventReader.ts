import type { SupabaseClient } from '@supabase/supabase-js';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import {
  type CommunityEvent,
  type CommunityEventRow,
  EVENT_SELECT_COLUMNS,
  mapCommunityEventRow,
} from './communityEvent.ts';

/** The backend cuts longer answers without a word. */
const mostEvents = 500;
/** Ids travel in the address, which may not be endless. */
const idsAtOnce = 100;

export function createCommunityEventReader({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  async function readAnswers(client: SupabaseClient, eventIds: string[]): Promise<Map<string, string>> {
    const blocks = Array.from({ length: Math.ceil(eventIds.length / idsAtOnce) }, (_, index) =>
      eventIds.slice(index * idsAtOnce, (index + 1) * idsAtOnce),
    );
    const replies = await Promise.all(
      // The backend gives everybody only their own answers.
      blocks.map(ids => client.from('community_event_rsvps').select('event_id, status').in('event_id', ids)),
    );
    return new Map(replies.flatMap(reply => reply.data ?? []).map(row => [row.event_id, row.status]));
  }

  return {
    /** Those that aren't cancelled, by their start. Of more than 500 the earliest are left out. */
    async listEvents(communityId?: string): Promise<readonly CommunityEvent[]> {
      const client = getClient();
      if (!client) return [];
      const all = client.from('community_events').select(EVENT_SELECT_COLUMNS).is('cancelled_at', null);
      const wanted = communityId ? all.eq('community_id', communityId) : all;
      const { data, error } = await wanted.order('starts_at', { ascending: false }).limit(mostEvents);
      if (error) {
        loggingService.logWarn('Events could not be listed', { error });
        return [];
      }
      const rows: CommunityEventRow[] = data;
      const answers = await readAnswers(
        client,
        rows.map(row => row.id),
      );
      return rows.reverse().map(row => {
        const currentUserRsvp = answers.get(row.id);
        return { ...mapCommunityEventRow(row), ...(currentUserRsvp && { currentUserRsvp }) };
      });
    },
  };
}
