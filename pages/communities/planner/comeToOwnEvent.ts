import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { CommunityEvent } from '../events/communityEvent.ts';
import { validateEventInput } from '../events/eventInput.ts';
import { eventService } from '../events/eventService.ts';

/**
 * Whoever plans an event comes to it, unless they would take one of few places from others. Should that not be stored,
 * they can still say it where everybody does.
 */
export async function comeToOwnEvent(stored: ServiceResult<CommunityEvent>): Promise<ServiceResult<CommunityEvent>> {
  if (!stored.ok || stored.data.status === 'draft' || stored.data.capacity) return stored;
  const answer = await eventService.setRsvp(stored.data.id, 'going');
  const read = answer.ok ? await eventService.getEvent(stored.data.id) : answer;
  return read.ok ? read : stored;
}

/** Those who look after a community may publish what somebody else has planned, and don't come by that. */
export async function publishDraft(
  { id, createdBy, title, startsAt, isAllDay }: CommunityEvent,
  ownId: string,
): Promise<ServiceResult<CommunityEvent>> {
  // It may have waited for longer than until its own time.
  const issue = validateEventInput({ title, startsAt, isAllDay }).get('startsAt');
  if (issue) return failure(issue);
  const published = await eventService.publishEvent(id);
  return createdBy === ownId ? comeToOwnEvent(published) : published;
}
