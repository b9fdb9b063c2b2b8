import type { CommunityEvent } from '../../events/communityEvent.ts';
import { listLaterDates } from '../../events/eventRepeat.ts';

export type Density = 'month' | 'week' | 'day' | 'agenda';

/** Where somebody has opened the calendar. */
export interface CalendarPage {
  readonly density: Density;
  readonly anchor: Date;
}

/** Days are counted by their date: twice a year one has 23 or 25 hours. */
const dayOf = (date: Date, offset = 0) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + offset);

/** The days on the board. A month always has six weeks, which begin on `firstWeekday`, counted from Sunday as 0. */
export function listDays(density: Density, anchor: Date, firstWeekday: number): readonly Date[] {
  if (density === 'day') return [dayOf(anchor)];
  const first = density === 'month' ? new Date(anchor.getFullYear(), anchor.getMonth(), 1) : anchor;
  const passed = (first.getDay() - firstWeekday + 7) % 7;
  return Array.from({ length: density === 'month' ? 42 : 7 }, (_, index) => dayOf(first, index - passed));
}

/** One period later or earlier. What the next month doesn't have becomes its last day. */
export function turnPages(density: Density, anchor: Date, pages: 1 | -1): Date {
  if (density !== 'month') return dayOf(anchor, density === 'week' ? 7 * pages : pages);
  const month = anchor.getMonth() + pages;
  const last = new Date(anchor.getFullYear(), month + 1, 0).getDate();
  return new Date(anchor.getFullYear(), month, Math.min(anchor.getDate(), last));
}

export interface CalendarDate {
  readonly event: CommunityEvent;
  readonly startsAt: string;
  /** It follows by the event's rule, and is only planned once its turn has come. */
  readonly isLater: boolean;
}

/** What is planned comes first. */
export const listDates = (events: readonly CommunityEvent[]): readonly CalendarDate[] => [
  ...events.map(event => ({ event, startsAt: event.startsAt, isLater: false })),
  ...events.flatMap(event =>
    listLaterDates(event).map(date => ({ event, startsAt: date.toISOString(), isLater: true })),
  ),
];
