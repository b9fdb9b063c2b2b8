import type { SupabaseClient } from '@supabase/supabase-js';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { CommunityEvent } from '../communityEvent.ts';
import { type CreateEventInput, cleanEvent, toEventPayload, validateEventInput } from '../eventInput.ts';
import type { AskForChange } from '../eventService.ts';
import type { EventListOptions } from './selectEvents.ts';

interface EventPlansNeeds {
  askForChange: AskForChange;
  getEvent(eventId: string): Promise<ServiceResult<CommunityEvent>>;
  listEvents(options: EventListOptions): Promise<ServiceResult<readonly CommunityEvent[]>>;
}

const refusals = {
  create: failure('EVENT_CREATE_FAILED', 'Could not create event.'),
  created: failure('EVENT_CREATED_UNREADABLE', 'Event created but could not be loaded.'),
  publish: failure('EVENT_CHANGE_FAILED', 'An event could not be published.'),
};

/** By so much the backend's clock may differ from what is known of it, in milliseconds. */
const clockDoubt = 30_000;

/**
 * Plans events. Each begins as a draft, which nobody else sees: a browser whose connection breaks off sends what it sent
 * again, and makes several. Only one of them is published.
 */
export function createEventPlans({ askForChange, getEvent, listEvents }: EventPlansNeeds) {
  /**
   * The drafts that still have to be published, by all that is said of them. Where the answer got lost it is the moment
   * after which they were made.
   */
  const begun = new Map<string, CommunityEvent | number>();
  /** Whoever plans the same once more means another event. */
  const answeredIds = new Set<string>();

  async function findDraft({ title, communityId, startsAt }: CreateEventInput, since: number) {
    const own = await listEvents({ filter: 'created', limit: 250 });
    const isMeant = (event: CommunityEvent) =>
      event.status === 'draft' &&
      Date.parse(event.createdAt) >= since &&
      !answeredIds.has(event.id) &&
      event.title === title &&
      event.communityId === (communityId ?? '') &&
      Date.parse(event.startsAt) === Date.parse(startsAt);
    return own.ok ? { ok: true as const, data: own.data.find(isMeant) } : own;
  }

  async function begin(plan: string, event: CreateEventInput): Promise<ServiceResult<CommunityEvent>> {
    const known = begun.get(plan);
    if (typeof known === 'object') return { ok: true, data: known };
    const since = known ?? serverClock.now() - clockDoubt;
    if (known !== undefined) {
      const earlier = await findDraft(event, since);
      if (!earlier.ok) return earlier;
      if (earlier.data) return { ok: true, data: earlier.data };
    }
    const request = { payload: toEventPayload({ ...event, status: 'draft' }), requested_slug: null };
    const created = await askForChange(
      async (client: SupabaseClient) => {
        const reply = await client.rpc('create_addressed_event_v1', request);
        return reply.error ? reply : { ...reply, data: reply.data?.event ?? null };
      },
      refusals.create,
      refusals.created,
    );
    if (!isUnclear(created) && created !== refusals.created) return created;
    // It may stand all the same: whoever tries again must not plan it twice.
    begun.set(plan, since);
    const found = await findDraft(event, since);
    return found.ok && found.data ? { ok: true, data: found.data } : created;
  }

  /** Also when somebody else was quicker, or only the answer got lost. */
  async function publishEvent(eventId: string): Promise<ServiceResult<CommunityEvent>> {
    const answer = await askForChange(
      client => client.rpc('publish_zuvan_event', { target_event_id: eventId }),
      refusals.publish,
    );
    if (answer.ok) return answer;
    const now = await getEvent(eventId);
    return now.ok && now.data.status !== 'draft' ? now : answer;
  }

  return {
    publishEvent,

    /** Refused with what has to change, if it can't be planned like this. */
    async createEvent(input: CreateEventInput): Promise<ServiceResult<CommunityEvent>> {
      const event = cleanEvent(input);
      const [issue] = validateEventInput(event).values();
      if (issue) return failure(issue);
      const plan = JSON.stringify({ ...event, status: 'draft', coverImage: null });
      const draft = await begin(plan, event);
      if (!draft.ok) return draft;
      const answer = event.status === 'published' ? await publishEvent(draft.data.id) : draft;
      answeredIds.add(draft.data.id);
      if (answer.ok) begun.delete(plan);
      else begun.set(plan, draft.data);
      return answer;
    },
  };
}
