import { fromWallTime, toWallTime } from '#core/values/zonedTime.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import type { EventDraft } from './eventDraft.ts';

const week = 604_800_000;

/** The same event a week later by the clocks of its place; of one long past, on the next such day of the week. */
export function repeatEvent(event: CommunityEvent, now = Date.now()): EventDraft {
  const { scheduleTimezone: timeZone, isAllDay, locationType, locationData } = event;
  const start = new Date(event.startsAt);
  // A whole day ends with the midnight after it.
  const end = event.endsAt ? new Date(Date.parse(event.endsAt) - (isAllDay ? 1 : 0)) : null;
  const move = (date: Date, weeks: number) => {
    const wall = toWallTime(date, timeZone);
    return fromWallTime({ ...wall, day: wall.day + 7 * weeks }, timeZone);
  };
  let weeks = Math.max(1, Math.floor((now - start.getTime()) / week));
  while (move(start, weeks).getTime() <= now) weeks += 1;
  return {
    title: event.title,
    shortDescription: event.shortDescription ?? '',
    description: event.description,
    type: event.type,
    start: move(start, weeks),
    end: end && move(end, weeks),
    timeZone,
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
