import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { EventAnswer } from './sharedEventSummary.ts';

/** How long before the start people are reminded. */
export const reminderMinutes = 15;

const refused = failure('EVENT_REMINDER_FAILED', 'A reminder of an event could not be changed.');

/** The backend reminds people, at the time that holds when it comes. */
export function createEventReminderService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    /** Only whoever means to come, or might, is reminded. */
    isOffered: (answer: EventAnswer | undefined): boolean => answer === 'going' || answer === 'interested',

    set: (eventId: string, isOn: boolean): Promise<ServiceResult> =>
      ask(
        getClient,
        client =>
          isOn
            ? client.rpc('schedule_event_reminders', {
                target_event_id: eventId,
                minutes_before: reminderMinutes,
                reminder_channel: 'app',
              })
            : // Everybody deletes only their own.
              client.from('community_event_reminders').delete().eq('event_id', eventId),
        refused,
      ),
  };
}

export const eventReminderService = createEventReminderService(serviceBackend);
