import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Money } from '#i18n/translation/writeMoney.ts';
import { observedMonetizationRead } from './observedMonetizationRead.ts';
import { refuseState } from './refuseState.ts';

const buckets = ['pending', 'available', 'paid', 'refunded_or_reversed'] as const;
type RevenueBucket = (typeof buckets)[number];

export interface RevenueLine extends Money {
  readonly id: string;
  readonly occurredAt: string;
  /** What it came from, in the backend's words. Empty where those would name a record. */
  readonly source: string;
  /** A code of the backend. Empty for most. */
  readonly description: string;
  readonly bucket: RevenueBucket;
}

export interface RevenuePage {
  /** What there is in each currency: they are never added up. */
  readonly totals: readonly (Money & { readonly bucket: RevenueBucket })[];
  readonly lines: readonly RevenueLine[];
  /** Where the next page begins. */
  readonly nextCursor: string | null;
}

type Fields = Readonly<Record<string, unknown>>;

const unreadable = failure('EARNINGS_FAILED', 'The revenue statement could not be read.');
const fullPage = 50;
const namesRecord = /[\da-f]{8}-/i;

const toMoney = (currency: unknown, minor: unknown): Money | undefined =>
  typeof currency === 'string' && /^[A-Z]{3}$/.test(currency) && Number.isSafeInteger(minor)
    ? { currency, minor: Number(minor) }
    : undefined;

const listFields = (value: unknown): readonly Fields[] => (Array.isArray(value) ? value.filter(isRecord) : []);

function readTotals({ currency, ...total }: Fields) {
  const amounts = [total.pendingMinor, total.availableMinor, total.paidMinor, total.refundedOrReversedMinor];
  return amounts.flatMap((minor, at) => {
    const money = toMoney(currency, minor);
    return money ? { ...money, bucket: buckets[at]! } : [];
  });
}

/** Nobody can do anything with the id of a record. */
const readWord = (value: unknown): string =>
  typeof value === 'string' && value.length < 40 && !namesRecord.test(value) ? value : '';

function readLine(line: Fields, at: number): RevenueLine[] {
  const money = toMoney(line.currency, line.amountMinor);
  if (!money) return [];
  const { occurredAt, bucket } = line;
  return [
    {
      ...money,
      id: String(at),
      occurredAt: typeof occurredAt === 'string' ? occurredAt : '',
      source: readWord(line.sourceType),
      description: readWord(line.descriptionCode),
      bucket: buckets.find(name => name === bucket) ?? 'available',
    },
  ];
}

export const readRevenuePage = ({ totals, lines, nextCursor }: Fields): RevenuePage => ({
  totals: listFields(totals).flatMap(readTotals),
  lines: listFields(lines).flatMap(readLine),
  nextCursor: typeof nextCursor === 'string' && nextCursor ? nextCursor : null,
});

export interface RevenueWish {
  readonly from: Date;
  readonly to: Date;
  /** Null for all. */
  readonly currency: string | null;
}

/** What somebody earned in a time, the latest first. */
export async function readRevenueStatement(
  { from, to, currency }: RevenueWish,
  cursor: string | null,
  { getClient }: Pick<ServiceBackend, 'getClient'> = serviceBackend,
): Promise<ServiceResult<RevenuePage>> {
  const answer = await observedMonetizationRead('creator_revenue_statement.read', { surface: 'creator' }, () =>
    ask(
      getClient,
      client =>
        client.rpc('get_creator_revenue_statement', {
          p_from: from.toISOString(),
          p_to: to.toISOString(),
          p_currency: currency,
          p_limit: fullPage,
          p_cursor: cursor,
        }),
      unreadable,
      (reply: unknown) => (isRecord(reply) ? reply : undefined),
    ),
  );
  if (!answer.ok) return answer;
  const { state } = answer.data;
  return state === 'AVAILABLE' ? { ok: true, data: readRevenuePage(answer.data) } : refuseState(state, unreadable);
}
