import { serverClock } from '#core/backend/serverClock.ts';
import { cutText } from '#core/values/cutText.ts';
import { parseDate } from '#core/values/parseDate.ts';
import { browserTimeZone } from '#core/values/zonedTime.ts';
import type { CommunityEvent, CommunityEventType, EventVisibility } from './communityEvent.ts';

/** An event as somebody plans it. */
export interface CreateEventInput {
  readonly title: string;
  readonly startsAt: string;
  readonly endsAt?: string | null;
  readonly timezone?: string;
  readonly isAllDay?: boolean;
  readonly recurrenceRule?: string | null;
  readonly shortDescription?: string | null;
  readonly description?: string;
  readonly communityId?: string | null;
  readonly channelId?: string | null;
  readonly eventType?: CommunityEventType;
  readonly category?: string;
  readonly tags?: readonly string[];
  readonly visibility?: EventVisibility;
  readonly status?: 'draft' | 'published';
  readonly locationType?: string;
  readonly locationData?: CommunityEvent['locationData'];
  readonly externalMeetingUrl?: string | null;
  readonly capacity?: number | null;
  readonly approvalRequired?: boolean;
  readonly attendeeVisibility?: string;
  readonly chatEnabled?: boolean;
  readonly language?: string | null;
  readonly ageLimit?: number | null;
  readonly rules?: string | null;
  /** As `uploadCover` answers it. */
  readonly coverImage?: string | null;
  readonly metadata?: CommunityEvent['metadata'];
}

const whatNobodyChose = {
  shortDescription: null,
  description: '',
  communityId: null,
  channelId: null,
  eventType: 'general',
  category: 'general',
  visibility: 'public',
  status: 'draft',
  endsAt: null,
  isAllDay: false,
  locationType: 'none',
  locationData: {},
  capacity: null,
  approvalRequired: false,
  attendeeVisibility: 'attendees',
  chatEnabled: true,
  language: null,
  ageLimit: null,
  rules: null,
  cancellationPolicy: null,
  recurrenceRule: null,
  tags: [],
  coverImage: null,
  externalMeetingUrl: null,
  livekitRoomName: null,
  metadata: {},
};

export const longestEventTexts = { title: 120, shortDescription: 280, description: 5_000 };

/** Begins no tag, but would be taken for one together with a later ">": "Kids < 6 pay nothing, those > 12 pay full". */
const lessThan = /<(?![a-z/!])/gi;

/** Without markup. What is too long is cut. */
export const sanitizeEventText = (text: string, longest: number): string =>
  cutText(
    text
      .replace(lessThan, '‹')
      .replace(/<[^>]*>/g, '')
      .trim(),
    longest,
  );

/** As the backend stores it. What is cleaned here is also what gets checked. */
export function cleanEvent<Written extends Partial<CreateEventInput>>(input: Written): Written {
  const texts = Object.entries(longestEventTexts).flatMap(([name, longest]) => {
    const text = input[name as keyof typeof longestEventTexts];
    return text === undefined || text === null ? [] : [[name, sanitizeEventText(text, longest)]];
  });
  return { ...input, ...Object.fromEntries(texts) };
}

export const toEventPayload = (input: CreateEventInput) => ({
  ...whatNobodyChose,
  timezone: browserTimeZone(),
  ...input,
  shortDescription: input.shortDescription || null,
});

/** What a change has to say whether it is another or not. All else stays as it is stored unless it is named. */
const alwaysSaid = [
  'channelId',
  'title',
  'description',
  'startsAt',
  'endsAt',
  'eventType',
  'visibility',
  'coverImage',
  'timezone',
  'locationType',
  'locationData',
  'metadata',
];

/** The stored row in the words of a payload, so that a change sends what has to be said and stays as it is. */
export const storedPayload = (row: object): Readonly<Record<string, unknown>> =>
  Object.fromEntries(
    alwaysSaid.flatMap(name => {
      const column = name.replace(/[A-Z]/g, letter => `_${letter.toLowerCase()}`);
      return column in row ? [[name, row[column as keyof typeof row]]] : [];
    }),
  );

/** A start may lie this far back, as planning takes a while. */
const patience = 5 * 60_000;
const dayMs = 86_400_000;

export type EventIssue =
  | 'EVENT_TITLE_REQUIRED'
  | 'EVENT_START_REQUIRED'
  | 'EVENT_START_PAST'
  | 'EVENT_END_INVALID'
  | 'EVENT_END_BEFORE_START'
  | 'EVENT_CAPACITY_INVALID'
  | 'EVENT_MEETING_URL_INVALID'
  | 'EVENT_VENUE_REQUIRED'
  | 'EVENT_AGE_LIMIT_INVALID';

/** What keeps an event from being planned like this, by the field that has to change. */
export function validateEventInput(input: CreateEventInput, now = serverClock.now()): ReadonlyMap<string, EventIssue> {
  const { title, endsAt, capacity, externalMeetingUrl, ageLimit } = input;
  const start = parseDate(input.startsAt);
  const end = parseDate(endsAt);
  const issues = new Map<string, EventIssue>();
  if (!title.trim()) issues.set('title', 'EVENT_TITLE_REQUIRED');
  if (!start) issues.set('startsAt', 'EVENT_START_REQUIRED');
  else if (start.getTime() < now - (input.isAllDay ? dayMs : patience)) issues.set('startsAt', 'EVENT_START_PAST');
  if (endsAt && !end) issues.set('endsAt', 'EVENT_END_INVALID');
  else if (start && end && end <= start) issues.set('endsAt', 'EVENT_END_BEFORE_START');
  if (isGiven(capacity) && !(Number.isInteger(capacity) && capacity > 0)) {
    issues.set('capacity', 'EVENT_CAPACITY_INVALID');
  }
  if (externalMeetingUrl && !isHttpUrl(externalMeetingUrl)) {
    issues.set('externalMeetingUrl', 'EVENT_MEETING_URL_INVALID');
  }
  if (input.locationType === 'physical' && !String(input.locationData?.venueName ?? '').trim()) {
    issues.set('locationData.venueName', 'EVENT_VENUE_REQUIRED');
  }
  if (isGiven(ageLimit) && !(Number.isInteger(ageLimit) && ageLimit >= 15 && ageLimit <= 18)) {
    issues.set('ageLimit', 'EVENT_AGE_LIMIT_INVALID');
  }
  return issues;
}

const isGiven = (value: number | null | undefined): value is number => value !== null && value !== undefined;
const isHttpUrl = (text: string) => ['http:', 'https:'].includes(URL.parse(text)?.protocol ?? '');
