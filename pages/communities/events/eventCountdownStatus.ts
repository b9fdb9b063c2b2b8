import { serverClock } from '#core/backend/serverClock.ts';
import type { CommunityEvent } from './communityEvent.ts';

export interface EventCountdownStatus {
  readonly kind: 'soon' | 'later' | 'live' | 'ended';
  readonly hours: number;
  readonly minutes: number;
}

const minute = 60_000;
/** How long an event with an open end counts as going on. */
export const usualEventLength = 120 * minute;
const minutesOfDay = 24 * 60;

/** How long it is until an event, or whether it goes on. Undefined without a valid start. */
export function eventCountdownStatus(
  startsAt: string,
  endsAt?: string | null,
  now = serverClock.now(),
): EventCountdownStatus | undefined {
  const start = Date.parse(startsAt);
  if (Number.isNaN(start)) return undefined;
  const end = Date.parse(endsAt ?? '') || start + usualEventLength;
  if (now >= end) return { kind: 'ended', hours: 0, minutes: 0 };
  if (now >= start) return { kind: 'live', hours: 0, minutes: 0 };
  const left = Math.round((start - now) / minute);
  return { kind: left < minutesOfDay ? 'soon' : 'later', hours: Math.floor(left / 60), minutes: left % 60 };
}

type Lasting = Pick<CommunityEvent, 'status' | 'startsAt' | 'endsAt' | 'cancelledAt'>;

/** Whether nobody can come any more. Not every backend notes by itself that an event has ended. */
export function isEventOver({ status, startsAt, endsAt, cancelledAt }: Lasting): boolean {
  if (cancelledAt || status === 'cancelled' || status === 'completed') return true;
  return status !== 'draft' && eventCountdownStatus(startsAt, endsAt)?.kind === 'ended';
}
