import { createProcedureCalls } from '#core/backend/createProcedureCalls.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { field, id, instant, list, one, optional, record, text, wholeNumber } from '#core/values/replyFields.ts';
import { failure } from '#core/values/serviceResult.ts';
import { currency, giftGoal } from '../gifts/giftRecords.ts';

export const statementPeriods = ['7', '30', '90', 'all'] as const;
export type StatementPeriod = (typeof statementPeriods)[number];

const count = wholeNumber();
const date = field('a day', (value): value is string => /^\d{4}-\d\d-\d\d$/.test(String(value)));
const most = 10_000;

const statement = record({
  currency,
  holdDays: count,
  receivedKivo: count,
  creatorAccrualMinor: count,
  supporterCount: count,
  /** Still looked at by the service, the creator's, and paid out: of all times, in the smallest unit of the currency. */
  pendingMinor: count,
  eligibleMinor: count,
  paidMinor: count,
  averageKivo: count,
  daily: list(record({ date, spentKivo: count, accrualMinor: count, adjustmentMinor: count }), most),
  /** The latest gift first. What was given before streams were noted has none. `date` is the day of the first. */
  streams: list(
    record({
      sessionId: optional(id),
      title: text(200),
      date,
      spentKivo: count,
      accrualMinor: count,
      giftCount: count,
      supporters: count,
      chainLevel: count,
      state: text(40),
    }),
    most,
  ),
  /** Gifts that were taken back, given back to whoever had paid or lost to their bank. The latest first. */
  adjustments: list(record({ giftId: id, kind: one('refund', 'chargeback'), amountMinor: count, at: instant }), most),
  topSupporters: list(record({ publicSender: optional(text(200)), amountKivo: count }), 10),
  /** How many gifts there were of each size, from the smallest on. */
  tiers: list(count, 5),
  goals: list(giftGoal, most),
});
export type CreatorGiftStatement = ReturnType<typeof statement>;

const unreadable = failure('GIFT_STATEMENT_FAILED', 'The statement of gifts gave no readable answer.');

export const readCreatorGiftStatement = (
  p_period: StatementPeriod,
  backend: Pick<ServiceBackend, 'getClient'> = serviceBackend,
) =>
  createProcedureCalls(backend, unreadable)('read_my_gift_statement_v1', { p_period }, reply =>
    readReply(statement, reply),
  );
