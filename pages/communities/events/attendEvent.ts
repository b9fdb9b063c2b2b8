import type { EventAnswer } from './sharedEventSummary.ts';

/** What "I'm going" does on every card. Answers what was recorded, which may be a place on the waiting list, or raises. */
export async function attendEvent(eventId: string): Promise<EventAnswer> {
  const { eventService } = await import('./eventService.ts');
  const answer = await eventService.setRsvp(eventId, 'going');
  if (!answer.ok) throw new Error('The answer to an event was not recorded.', { cause: answer.error });
  return answer.data.status;
}
