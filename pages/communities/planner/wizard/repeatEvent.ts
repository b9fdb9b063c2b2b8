import { serverClock } from '#core/backend/serverClock.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { findNextDates, repeatRules } from '../../events/eventRepeat.ts';
import type { EventDraft } from './eventDraft.ts';

/** The same event a week later by the clocks of its place; of one long past, on the next such day of the week. */
export function repeatEvent(event: CommunityEvent, now = serverClock.now()): EventDraft {
  const { scheduleTimezone: timeZone, isAllDay, locationType, locationData } = event;
  // A whole day ends with the midnight after it.
  const lastEnd = event.endsAt ? new Date(Date.parse(event.endsAt) - (isAllDay ? 1 : 0)) : null;
  const last = { start: new Date(event.startsAt), end: lastEnd };
  const { start, end } = findNextDates(last, { rule: repeatRules.weekly, timeZone, now });
  return {
    title: event.title,
    shortDescription: event.shortDescription ?? '',
    description: event.description,
    type: event.type,
    start,
    end,
    timeZone,
    recurrenceRule: null,
    isAllDay,
    locationType,
    venue: String(locationData.venueName ?? ''),
    meetingUrl: event.externalMeetingUrl ?? '',
    roomId: String(locationData.channelId ?? ''),
    communityId: event.communityId,
    visibility: event.visibility,
    capacity: event.capacity,
    approvalRequired: event.approvalRequired,
    rules: event.rules ?? '',
    language: event.language ?? '',
    cover: event.storedCover ?? null,
    others: {
      locationData,
      category: event.category,
      tags: event.tags,
      channelId: event.channelId ?? null,
      attendeeVisibility: event.attendeeVisibility,
      chatEnabled: event.chatEnabled,
      ageLimit: event.ageLimit,
      metadata: event.metadata,
    },
  };
}
