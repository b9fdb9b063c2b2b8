import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { createCommunityEventReader } from './communityEventReader.ts';
import { eventCountdownStatus } from './eventCountdownStatus.ts';
import { type EventAnswer, type EventSummary, readEventAnswer } from './sharedEventSummary.ts';

export interface UpcomingEvent extends EventSummary {
  /** Whoever can't see the channel isn't told of the event. */
  readonly channelId?: string;
}

/** What happens next in a community, and whether the person comes. */
export function createCommunityCalendar(backend: Pick<ServiceBackend, 'getClient'>) {
  const { listEvents } = createCommunityEventReader(backend);
  return {
    /** What goes on right now comes first. */
    async listUpcoming(communityId: string): Promise<readonly UpcomingEvent[]> {
      const events = (await listEvents(communityId)).filter(({ startsAt, endsAt, status }) => {
        const countdown = eventCountdownStatus(startsAt, endsAt);
        return status === 'published' && countdown && countdown.kind !== 'ended';
      });
      if (!events.length) return [];
      const reply = await backend.getClient()?.rpc('event_attendee_counts', {
        target_event_ids: events.map(event => event.id),
      });
      const counts = new Map<string, number>(
        (reply?.data ?? []).map((row: { event_id: string; attendee_count: number }) => [
          row.event_id,
          row.attendee_count,
        ]),
      );
      return events.map(({ currentUserRsvp, ...event }) => {
        const answer = readEventAnswer(currentUserRsvp);
        return { ...event, attendeeCount: counts.get(event.id) ?? 0, ...(answer && { currentUserRsvp: answer }) };
      });
    },

    /** Tells the hosts that the person comes. Answers what was recorded, which may be a place on the waiting list. */
    async attend(eventId: string): Promise<EventAnswer> {
      const reply = await backend.getClient()?.rpc('set_community_event_rsvp', {
        target_event_id: eventId,
        next_status: 'going',
      });
      if (reply?.data === true) return 'going';
      const recorded = isRecord(reply?.data) ? readEventAnswer(reply.data.status) : undefined;
      if (!recorded) throw new Error('The answer to an event was not recorded.', { cause: reply?.error });
      return recorded;
    },
  };
}

export const communityCalendar = createCommunityCalendar(serviceBackend);
