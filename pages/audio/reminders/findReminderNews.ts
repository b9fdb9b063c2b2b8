import type { RadioSession } from '../catalogue/audioRecords.ts';

export interface RadioReminder {
  readonly id: string;
  readonly radioSessionId: string;
  readonly minutesBefore: number;
  /** What the person has been told last. */
  readonly startsAt: string;
  readonly status: string;
  readonly lastKey: string | null;
}

export interface ReminderNews {
  /** "over" is only noted: nobody has to hear of it. */
  readonly event: 'cancelled' | 'schedule_changed' | 'live' | 'over' | 'starts_soon';
  /** Each is told once, on one device. */
  readonly key: string;
}

/** So long after its start a broadcast that isn't on the air yet still begins soon. */
const patience = 15 * 60_000;

/** What somebody who waits for a broadcast doesn't know yet. */
export function findReminderNews(
  { minutesBefore, lastKey, ...known }: RadioReminder,
  { status, startsAt }: Pick<RadioSession, 'status' | 'startsAt'>,
  now: number,
): ReminderNews | undefined {
  const start = Date.parse(startsAt);
  const isNew = status !== known.status;
  const isSoon = now >= start - minutesBefore * 60_000 && now < start + patience;
  const news: ReminderNews | undefined =
    status === 'cancelled' && isNew
      ? { event: 'cancelled', key: `cancelled:${startsAt}` }
      : start !== Date.parse(known.startsAt)
        ? { event: 'schedule_changed', key: `schedule-changed:${startsAt}` }
        : status === 'live' && isNew
          ? { event: 'live', key: `live:${startsAt}` }
          : status === 'ended' && isNew
            ? { event: 'over', key: `ended:${startsAt}` }
            : status === 'scheduled' && isSoon
              ? { event: 'starts_soon', key: `starts-soon:${startsAt}:${minutesBefore}` }
              : undefined;
  return news?.key === lastKey ? undefined : news;
}
