import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { EventAnswer } from './sharedEventSummary.ts';

/** How long before the start people are reminded. */
export const reminderMinutes = 15;

const refused = failure('EVENT_REMINDER_FAILED', 'A reminder of an event could not be changed.');

const unread = failure('EVENT_REMINDER_UNREAD', 'It could not be found out how people are reminded of an event.');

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

    /**
     * Whether the backend has told of it in a way that also shows outside the window. Some only write it into the inbox,
     * in words of their own.
     */
    showsCard: (eventId: string): Promise<ServiceResult<boolean>> =>
      ask(
        getClient,
        client =>
          client
            .from('notifications')
            .select<string, { notification_type: string }>('notification_type')
            .in('source_event_id', [`event-reminder:${eventId}`, `event-begins:${eventId}`]),
        unread,
        rows => rows.some(({ notification_type: type }) => type === 'event_reminder' || type === 'event_begins'),
      ),
  };
}

export const eventReminderService = createEventReminderService(serviceBackend);
