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

export interface RadioReminderEvent {
  /** "stale" is only noted: nobody has to hear of it. */
  readonly kind: 'cancelled' | 'schedule_changed' | 'live' | 'stale' | 'starts_soon';
  /** Each is told once, on one device. */
  readonly key: string;
}

/** So long after its start a broadcast that isn't on the air yet still begins soon. */
const patience = 15 * 60_000;

type Broadcast = Pick<RadioSession, 'status' | 'startsAt'>;

/** What somebody who waits for a broadcast doesn't know yet. */
export function detectRadioReminderEvent(
  reminder: RadioReminder,
  broadcast: Broadcast,
  now: number,
): RadioReminderEvent | undefined {
  const news = compare(reminder, broadcast, now);
  return news?.key === reminder.lastKey ? undefined : news;
}

function compare(
  { minutesBefore, ...known }: RadioReminder,
  { status, startsAt }: Broadcast,
  now: number,
): RadioReminderEvent | undefined {
  const start = Date.parse(startsAt);
  const isNew = status !== known.status;
  if (isNew && status === 'cancelled') return { kind: 'cancelled', key: `cancelled:${startsAt}` };
  if (isNew && status === 'live') return { kind: 'live', key: `live:${startsAt}` };
  if (isNew && status === 'ended') return { kind: 'stale', key: `ended:${startsAt}` };
  if (start !== Date.parse(known.startsAt)) return { kind: 'schedule_changed', key: `schedule-changed:${startsAt}` };
  const isSoon = now >= start - minutesBefore * 60_000 && now < start + patience;
  if (status !== 'scheduled' || !isSoon) return undefined;
  return { kind: 'starts_soon', key: `starts-soon:${startsAt}:${minutesBefore}` };
}
