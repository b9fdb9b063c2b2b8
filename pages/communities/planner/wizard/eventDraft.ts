import { serverClock } from '#core/backend/serverClock.ts';
import { browserTimeZone, fromWallTime, toWallTime, type WallTime } from '#core/values/zonedTime.ts';
import type { CommunityEventType, EventVisibility } from '../../events/communityEvent.ts';
import type { CreateEventInput } from '../../events/eventInput.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { roomIcons } from '../look/voiceRooms.ts';

/** An event while somebody thinks it up. */
export interface EventDraft {
  readonly title: string;
  readonly shortDescription: string;
  readonly type: CommunityEventType;
  readonly start: Date;
  readonly end: Date | null;
  readonly timeZone: string;
  readonly recurrenceRule: string | null;
  readonly isAllDay: boolean;
  readonly locationType: string;
  readonly venue: string;
  readonly meetingUrl: string;
  /** The channel of one of the community's voice rooms or meeting rooms. */
  readonly roomId: string;
  /** Empty for an event of no community. Missing while the person's communities aren't known. */
  readonly communityId?: string | undefined;
  readonly visibility: EventVisibility;
  readonly capacity: number | null;
  readonly approvalRequired: boolean;
  readonly description: string;
  readonly rules: string;
  readonly language: string;
  /** Of an event that took place before, as the backend keeps it. */
  readonly cover: File | string | null;
  /** What no step asks for. */
  readonly others?: Partial<CreateEventInput>;
}

export interface EventStepProps {
  draft: EventDraft;
  onChange(changes: Partial<EventDraft>): void;
}

const hour = 3_600_000;

/** Begins with the next full hour that is at least half an hour away. */
export function emptyEventDraft(now = serverClock.now()): EventDraft {
  // Not everywhere do hours begin with those of UTC.
  const start = new Date(new Date(now + 1.5 * hour).setMinutes(0, 0, 0));
  return {
    title: '',
    shortDescription: '',
    description: '',
    rules: '',
    language: '',
    type: 'general',
    start,
    end: new Date(start.getTime() + hour),
    timeZone: browserTimeZone(),
    isAllDay: false,
    recurrenceRule: null,
    locationType: 'none',
    venue: '',
    meetingUrl: '',
    roomId: '',
    visibility: 'public',
    capacity: null,
    approvalRequired: false,
    cover: null,
  };
}

/**
 * For the community that somebody comes from, or the only one that they belong to, until they say otherwise. Whoever
 * plans right after the start has begun before their communities are there.
 */
export function placeDraft(draft: EventDraft, joined: readonly WorkspaceCommunity[], communityId?: string): EventDraft {
  if (draft.communityId !== undefined || !joined.length) return draft;
  const place = joined.length === 1 ? joined[0] : joined.find(({ id }) => id === communityId);
  return { ...draft, ...moveToPlace(draft, place) };
}

/** What becomes of the audience when the event belongs elsewhere: never more people than were meant to see it. */
export function moveToPlace(
  { visibility }: Pick<EventDraft, 'visibility'>,
  place: WorkspaceCommunity | undefined,
): Pick<EventDraft, 'communityId'> & Partial<EventDraft> {
  if (!place) return { communityId: '', ...(visibility === 'community_only' && { visibility: 'private' }) };
  // A community that strangers can't find or read hardly wants them at the address where it meets.
  const isOpenToAll = place.visibility === 'public' && place.discoveryListed && place.publicReadEnabled;
  const isForStrangers = visibility === 'public' || visibility === 'followers';
  return { communityId: place.id, ...(isForStrangers && !isOpenToAll && { visibility: 'community_only' }) };
}

/** Six in the evening stays six in the evening when the place is another. */
export function moveToZone(draft: EventDraft, timeZone: string): EventDraft {
  const move = (date: Date) => fromWallTime(toWallTime(date, draft.timeZone), timeZone);
  return { ...draft, timeZone, start: move(draft.start), end: draft.end && move(draft.end) };
}

/** What lasts until midnight doesn't take the day after it, too, once it takes whole days. */
export function takeWholeDays({ start, end, timeZone }: EventDraft): Partial<EventDraft> {
  const { hour, minute } = toWallTime(end ?? start, timeZone);
  const isUntilMidnight = end !== null && end > start && hour + minute === 0;
  return { isAllDay: true, end: isUntilMidnight ? new Date(+end - 60_000) : end };
}

/** From the first midnight to the one after the last day. */
export function toWholeDays({ start, end, timeZone }: Pick<EventDraft, 'start' | 'end' | 'timeZone'>) {
  const midnight = (date: Date, days = 0) => {
    const wall: WallTime = toWallTime(date, timeZone);
    return fromWallTime({ ...wall, day: wall.day + days, hour: 0, minute: 0 }, timeZone);
  };
  return { start: midnight(start), end: midnight(end ?? start, 1) };
}

export function toEventInput(draft: EventDraft, status: 'draft' | 'published'): CreateEventInput {
  const { timeZone, isAllDay, locationType, venue, meetingUrl, roomId, capacity } = draft;
  const { start, end } = isAllDay ? toWholeDays(draft) : draft;
  return {
    ...draft.others,
    title: draft.title,
    shortDescription: draft.shortDescription,
    description: draft.description,
    eventType: draft.type,
    status,
    startsAt: start.toISOString(),
    endsAt: end?.toISOString() ?? null,
    timezone: timeZone,
    isAllDay,
    recurrenceRule: draft.recurrenceRule,
    locationType,
    locationData: {
      ...(locationType === 'physical' && { ...draft.others?.locationData, venueName: venue.trim() }),
      ...(locationType in roomIcons && roomId && { channelId: roomId }),
    },
    externalMeetingUrl: (locationType === 'external' && meetingUrl.trim()) || null,
    communityId: draft.communityId || null,
    visibility: draft.visibility,
    capacity,
    approvalRequired: draft.approvalRequired,
    rules: draft.rules.trim() || null,
    language: draft.language.trim() || null,
  };
}
