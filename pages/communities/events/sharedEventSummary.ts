import { isRecord } from '#core/values/isRecord.ts';

const answers = [
  'interested',
  'going',
  'maybe',
  'not_going',
  'waitlisted',
  'pending_approval',
  'attended',
  'declined',
] as const;

/** What somebody has answered to the question whether they come. */
export type EventAnswer = (typeof answers)[number];

/** An event as its card shows it. */
export interface EventSummary {
  readonly unavailable?: never;
  readonly id: string;
  readonly title: string;
  readonly startsAt: string;
  readonly endsAt?: string;
  readonly timezone?: string;
  readonly communityId?: string;
  readonly communityName?: string;
  readonly locationType?: string;
  readonly coverImage?: string;
  readonly attendeeCount: number;
  readonly currentUserRsvp?: EventAnswer;
  readonly status: string;
}

/** An event as a message shares it; of one that the reader may not see only that it is gone. */
export type SharedEventSummary = { readonly unavailable: true } | EventSummary;

export const readEventAnswer = (value: unknown): EventAnswer | undefined => answers.find(answer => answer === value);

/** The event in an answer of the backend; undefined when that holds none. */
export function readSharedEvent(value: unknown): SharedEventSummary | undefined {
  if (!isRecord(value)) return undefined;
  if (value.unavailable === true) return { unavailable: true };
  const text = (key: string) => {
    const found = value[key];
    return typeof found === 'string' && found ? { [key]: found } : undefined;
  };
  const { id, title, startsAt } = { ...text('id'), ...text('title'), ...text('startsAt') };
  if (!id || !title || !startsAt) return undefined;
  const currentUserRsvp = readEventAnswer(value.currentUserRsvp);
  return {
    id,
    title,
    startsAt,
    ...text('endsAt'),
    ...text('timezone'),
    ...text('communityId'),
    ...text('communityName'),
    ...text('locationType'),
    ...text('coverImage'),
    attendeeCount: Math.max(0, Number(value.attendeeCount) || 0),
    ...(currentUserRsvp && { currentUserRsvp }),
    status: text('status')?.status ?? 'published',
  };
}
