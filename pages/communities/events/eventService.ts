import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { settle } from '#core/backend/settle.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { parseDate } from '#core/values/parseDate.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type CommunityEvent, type CommunityEventRow, eventSelectColumns } from './communityEvent.ts';
import { createEventCovers } from './eventCovers.ts';
import { type CreateEventInput, cleanEvent, storedPayload } from './eventInput.ts';
import { type SeriesExtent, withExtent } from './seriesExtent.ts';
import { createEventPlans } from './service/createEventPlans.ts';
import { enrichEvents } from './service/enrichEvents.ts';
import { createEventPeople } from './service/eventPeople.ts';
import { type EventListOptions, selectEvents } from './service/selectEvents.ts';
import { settleInvitation } from './service/settleInvitation.ts';
import { type EventAnswer, readEventAnswer } from './sharedEventSummary.ts';

const refusals = {
  list: failure('EVENT_LIST_UNAVAILABLE', 'Events could not be listed.'),
  read: failure('EVENT_UNREADABLE', 'An event could not be read.'),
  missing: failure('EVENT_NOT_FOUND', 'There is no such event for this person.'),
  change: failure('EVENT_CHANGE_FAILED', 'An event could not be changed.'),
  changed: failure('EVENT_CHANGED_UNREADABLE', 'Event changed but could not be loaded.'),
  repeats: failure('EVENT_REPEATS_UNAVAILABLE', 'The ways to repeat an event could not be read.'),
  answer: failure('EVENT_ANSWER_FAILED', 'The answer to an event was not recorded.'),
};

/** Whoever has heard that an event is off would take a new time for another word on it. */
const isOff = { data: null, error: { message: 'EVENT_CANCELLED' } as PostgrestError };

/** What was recorded, which may be a place on the waiting list. */
export interface EventRsvpResult {
  readonly status: EventAnswer;
  readonly waitlistPosition: number | null;
}

type Rows =
  { data: CommunityEventRow | CommunityEventRow[] | null; error: null } | { data: unknown; error: PostgrestError };

/** Changes an event and reads how it stands then. */
export type AskForChange = (
  request: (client: SupabaseClient) => PromiseLike<Rows>,
  otherwise: ServiceFailure,
  unreadable?: ServiceFailure,
) => Promise<ServiceResult<CommunityEvent>>;

/** The backend takes later years than any calendar here can show. */
const hasKnownTimes = ({ starts_at, ends_at }: CommunityEventRow) =>
  parseDate(starts_at) !== null && (!ends_at || parseDate(ends_at) !== null);

/** Events of all communities and of none: finding and planning them, and saying whether one comes. */
export function createEventService(backend: Pick<ServiceBackend, 'getClient' | 'requests'>) {
  const { getClient } = backend;
  const covers = createEventCovers(backend);

  const askForEvents = (request: (client: SupabaseClient) => PromiseLike<Rows>, otherwise: ServiceFailure) =>
    ask(
      getClient,
      async client => {
        const reply = await request(client);
        if (reply.error) return reply;
        return enrichEvents(client, covers, [reply.data ?? []].flat().filter(hasKnownTimes));
      },
      otherwise,
    );

  async function askForEvent(
    request: Parameters<typeof askForEvents>[0],
    otherwise: ServiceFailure,
    missing = otherwise,
  ): Promise<ServiceResult<CommunityEvent>> {
    const answer = await askForEvents(request, otherwise);
    if (!answer.ok) return answer;
    const [event] = answer.data;
    return event ? { ok: true, data: event } : missing;
  }

  /** What is done and can't be read again isn't refused: people are told so with `unreadable`. */
  const askForChange: AskForChange = async (request, otherwise, unreadable = refusals.changed) => {
    let isDone = false;
    const answer = await askForEvent(async client => {
      const reply = await request(client);
      isDone = !reply.error && reply.data !== null;
      return reply;
    }, otherwise);
    return isDone && !answer.ok ? unreadable : answer;
  };

  const listEvents = (options: EventListOptions = {}): Promise<ServiceResult<readonly CommunityEvent[]>> =>
    askForEvents(client => selectEvents(client, options), refusals.list);

  const getEvent = (eventId: string): Promise<ServiceResult<CommunityEvent>> =>
    askForEvent(
      client => client.from('community_events').select<string, CommunityEventRow>(eventSelectColumns).eq('id', eventId),
      refusals.read,
      refusals.missing,
    );

  /** All that isn't given goes back as it is stored. */
  const changeEvent = (
    eventId: string,
    changes: Partial<CreateEventInput>,
    extent: SeriesExtent,
  ): Promise<ServiceResult<CommunityEvent>> =>
    askForChange(async client => {
      const stored = await client.from('community_events').select(eventSelectColumns).eq('id', eventId).single();
      if (stored.error) return stored;
      if (stored.data.cancelled_at && extent.endsSeries === undefined) return isOff;
      const payload = { ...storedPayload(stored.data), ...cleanEvent(changes) };
      const metadata = withExtent(payload.metadata, extent);
      return client.rpc('update_zuvan_event', { target_event_id: eventId, payload: { ...payload, metadata } });
    }, refusals.change);

  return {
    /** Unless asked otherwise, those that go on or come. */
    listEvents,
    getEvent,
    ...createEventPeople(backend),
    ...createEventPlans({ askForChange, getEvent, listEvents }),
    uploadCover: covers.upload,

    /** What the service's editors recommend, or else what comes next. */
    async listFeatured(count = 6): Promise<ServiceResult<readonly CommunityEvent[]>> {
      const featured = await listEvents({ filter: 'featured', limit: count });
      return featured.ok && featured.data.length ? featured : listEvents({ limit: count });
    },

    /**
     * Changes what is given. All else goes back as it is stored: a corrected title opens no private event. Of an event
     * that repeats, all dates that follow change, too, unless this one alone is another.
     */
    updateEvent: (eventId: string, changes: Partial<CreateEventInput>, onlyThis = false) =>
      changeEvent(eventId, changes, onlyThis ? { onlyThisDate: true } : {}),

    /** Of an event that repeats this date alone, unless all that follow are off, too. */
    async cancelEvent(eventId: string, reason: string, andFollowing = false): Promise<ServiceResult<CommunityEvent>> {
      const ended = andFollowing && (await changeEvent(eventId, { recurrenceRule: null }, { endsSeries: reason }));
      if (ended && !ended.ok) return ended;
      const cancelled = await askForChange(
        client => client.rpc('cancel_zuvan_event', { target_event_id: eventId, reason }),
        refusals.change,
      );
      return settle(cancelled, async () => {
        const now = await getEvent(eventId);
        return now.ok && now.data.cancelledAt ? now.data : undefined;
      });
    },

    /** By which rules the backend plans the next date by itself. `NOT_OFFERED` where it plans none. */
    listRepeats: (): Promise<ServiceResult<readonly string[]>> =>
      ask(getClient, client => client.rpc('list_event_repeats'), refusals.repeats),

    /** Also answers an invitation. */
    async setRsvp(eventId: string, status: EventAnswer): Promise<ServiceResult<EventRsvpResult>> {
      const record = () =>
        ask(
          getClient,
          client => client.rpc('set_community_event_rsvp', { target_event_id: eventId, next_status: status }),
          refusals.answer,
          (reply: unknown) => {
            if (reply === true) return { status, waitlistPosition: null };
            const recorded = isRecord(reply) ? readEventAnswer(reply.status) : undefined;
            if (!isRecord(reply) || !recorded) return undefined;
            const { waitlistPosition: position } = reply;
            return { status: recorded, waitlistPosition: typeof position === 'number' ? position : null };
          },
        );
      const answer = await record();
      const wasInvited = answer.ok && (await settleInvitation(backend, eventId, status));
      // Whoever accepts an invitation may count as coming, which not everybody has said.
      return wasInvited && (status === 'interested' || status === 'maybe') ? record() : answer;
    },

    /** Tells that some event, or what people have said of it, is no longer as it was. */
    subscribe(onChange: () => void): () => void {
      const client = getClient();
      if (!client) return () => {};
      return keepChannel(client, {
        name: () => `events:${crypto.randomUUID()}`,
        listen: channel => {
          for (const table of ['community_events', 'community_event_rsvps', 'event_comments', 'event_invitations']) {
            channel.on('postgres_changes', { event: '*', schema: 'public', table }, onChange);
          }
        },
        onJoined: (_, isReturn) => isReturn && onChange(),
      });
    },
  };
}

export const eventService = createEventService(serviceBackend);
