import { readOwnId, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { cutText } from '#core/values/cutText.ts';
import { parseDate } from '#core/values/parseDate.ts';
import { firstRow } from '../backend/firstRow.ts';
import {
  type CommunityEvent,
  type CommunityEventRow,
  type CommunityEventType,
  EVENT_SELECT_COLUMNS,
  mapCommunityEventRow,
} from './communityEvent.ts';
import { createCommunityEventReader } from './communityEventReader.ts';

/** An event as somebody writes it. Of an event that is there already, what stands below the type stays when absent. */
export interface CommunityEventDraft {
  communityId?: string;
  channelId?: string | undefined;
  title: string;
  description: string;
  startsAt: string;
  endsAt?: string | undefined;
  type: CommunityEventType;
  visibility?: CommunityEvent['visibility'];
  coverImage?: string;
  timezone?: string;
  locationType?: string;
  locationData?: Readonly<Record<string, unknown>>;
  metadata?: Readonly<Record<string, unknown>>;
}

/** What the adapter leaves to the service that looks after all events. Null stands for a failure. */
export interface EventWriter {
  createEvent(
    event: Omit<CommunityEventDraft, 'type'> & { eventType: CommunityEventType; status: 'published' },
  ): Promise<{ ok: true; event: CommunityEvent } | { ok: false }>;
  cancelEvent(eventId: string, reason: string): Promise<object | null>;
  setRsvp(eventId: string, status: string): Promise<object | null>;
}

export function createCommunityEventsAdapter(backend: ServiceBackend, events: EventWriter) {
  const { getClient } = backend;
  return {
    ...createCommunityEventReader(backend),

    async createEvent({ type: eventType, ...draft }: CommunityEventDraft): Promise<CommunityEvent | null> {
      if (!isComplete(draft)) return null;
      const answer = await events.createEvent({
        visibility: 'community_only',
        locationType: 'community',
        ...draft,
        eventType,
        status: 'published',
      });
      return answer.ok ? answer.event : null;
    },

    async updateEvent(eventId: string, draft: CommunityEventDraft): Promise<CommunityEvent | null> {
      const client = getClient();
      if (!client || !isComplete(draft)) return null;
      const { data, error } = await client
        .from('community_events')
        .select(EVENT_SELECT_COLUMNS)
        .eq('id', eventId)
        .maybeSingle<CommunityEventRow>();
      if (!data) return reportFailure(error);
      // Whatever the writer doesn't know goes back as it is stored: a private event stays private.
      const saved = await client.rpc('update_zuvan_event', {
        target_event_id: eventId,
        payload: {
          channelId: draft.channelId ?? null,
          title: draft.title.trim(),
          description: cutText(draft.description.trim(), 5_000),
          startsAt: draft.startsAt,
          endsAt: draft.endsAt ?? null,
          eventType: draft.type === mapCommunityEventRow(data).type ? data.event_type : draft.type,
          visibility: draft.visibility ?? data.visibility,
          coverImage: draft.coverImage ?? data.cover_image,
          timezone: draft.timezone ?? data.timezone,
          locationType: draft.locationType ?? data.location_type,
          locationData: draft.locationData ?? data.location_data,
          metadata: draft.metadata ?? data.metadata,
        },
      });
      const row = firstRow<CommunityEventRow>(saved.data);
      return row ? mapCommunityEventRow(row) : reportFailure(saved.error);
    },

    cancelEvent: async (eventId: string, reason = 'Cancelled by organizer'): Promise<boolean> =>
      (await events.cancelEvent(eventId, reason)) !== null,

    /** False as well when somebody else has signed in. */
    async setRsvp(eventId: string, userId: string, status: string): Promise<boolean> {
      const client = getClient();
      if (!client || (await readOwnId(client)) !== userId) return false;
      return (await events.setRsvp(eventId, status)) !== null;
    },
  };
}

function reportFailure(error: unknown): null {
  loggingService.logWarn('An event could not be changed', { error });
  return null;
}

function isComplete({ title, startsAt, endsAt }: Pick<CommunityEventDraft, 'title' | 'startsAt' | 'endsAt'>): boolean {
  const length = title.trim().length;
  const start = parseDate(startsAt);
  const end = endsAt === undefined ? null : parseDate(endsAt);
  return length > 0 && length <= 120 && start !== null && (endsAt === undefined || (end !== null && end > start));
}
