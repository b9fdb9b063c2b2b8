import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { CommunityEvent } from './communityEvent.ts';
import { eventService } from './eventService.ts';

/** Null where there is no such event, or none any more for this person: to know that isn't to have failed. */
export async function findEvent(eventId: string): Promise<ServiceResult<CommunityEvent | null>> {
  const answer = await eventService.getEvent(eventId);
  const isGone = !answer.ok && answer.error.code === 'EVENT_NOT_FOUND';
  return isGone ? { ok: true, data: null } : answer;
}
