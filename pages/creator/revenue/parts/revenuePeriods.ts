import { serverClock } from '#core/backend/serverClock.ts';
import type { RevenueWish } from '../revenueStatement.ts';

const day = 86_400_000;

export const lastDays = (days: number, now = serverClock.now()): Pick<RevenueWish, 'from' | 'to'> => ({
  from: new Date(now - days * day),
  to: new Date(now),
});

/** By the reader's own clock, as the lines of the statement are. */
export const beginOfDay = (moment: Date): Date => new Date(moment.getFullYear(), moment.getMonth(), moment.getDate());

/** The last day of a time counts whole. */
export const endOfDay = (moment: Date): Date =>
  new Date(moment.getFullYear(), moment.getMonth(), moment.getDate() + 1, 0, 0, 0, -1);
