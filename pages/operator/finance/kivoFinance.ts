import type { Fresh } from '#business/contract/businessCalls.ts';
import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { type Field, flag, id, one, optional, record, text, type ValueOf } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { deskLists } from '../center/deskLists.ts';

const word = text(80);

/** Whatever isn't a whole number counts as nothing: then the sums don't agree, which everybody sees. */
const amount: Field<number> = value => (Number.isSafeInteger(value) ? (value as number) : 0);

const item = record({
  itemId: text(200),
  signal: word,
  status: word,
  /** Some things that are noticed have none. */
  amountKivo: optional(amount),
  giftId: optional(id),
  accountId: optional(id),
  reversible: optional(flag),
  locked: optional(flag),
});
/** A gift or an account at which somebody should look. */
export type FlaggedKivo = ValueOf<typeof item> & { readonly id: string };

/** Where all Kivo is. */
export const balances = [
  'issuedKivo',
  'availableKivo',
  'spentKivo',
  'lockedKivo',
  'refundedKivo',
  'forfeitedKivo',
  'expiredKivo',
] as const;
type Balance = (typeof balances)[number];

/** What can be read of the list: whoever may see the ledger sees it whatever else stands there. */
const queue: Field<readonly ValueOf<typeof item>[]> = value =>
  Array.isArray(value) ? value.flatMap(one => readReply(item, one) ?? []) : [];

const given = record({
  ...(Object.fromEntries(balances.map(name => [name, optional(amount)])) as Record<Balance, Field<number | null>>),
  reversedKivo: amount,
  creatorAccrualMinor: amount,
  reconciliationStatus: optional(word),
  reconciliationState: optional(word),
  queue,
});

/** The ledger as the backend tells it, and what is left when all that it accounts for is taken off what was issued. */
export interface KivoLedger extends Readonly<Record<Balance, number>> {
  readonly creatorAccrualMinor: number;
  readonly difference: number;
  /** The backend says so, and the sums agree. */
  readonly isBalanced: boolean;
  readonly queue: readonly ValueOf<typeof item>[];
}

const ledger: Field<KivoLedger> = (value, path) => {
  const { reversedKivo, reconciliationStatus, reconciliationState, ...told } = given(value, path);
  const amounts = Object.fromEntries(balances.map(name => [name, told[name] ?? 0])) as Record<Balance, number>;
  amounts.refundedKivo = told.refundedKivo ?? reversedKivo;
  const { issuedKivo, ...accounted } = amounts;
  const difference = Object.values(accounted).reduce((rest, one) => rest - one, issuedKivo);
  const isBalanced = (reconciliationStatus ?? reconciliationState) === 'BALANCED' && difference === 0;
  return { ...told, ...amounts, difference, isBalanced };
};

const outcome = record({ state: one('APPLIED', 'REVIEW_REQUIRED', 'REJECTED') });
type Outcome = ValueOf<typeof outcome>['state'];
export type KivoOperation = 'refund' | 'chargeback' | 'lock' | 'unlock';

const unreadable = failure('INVALID_RESPONSE', 'A reply about the balance of Kivo could not be used.');
const rejected = failure('STATE_CHANGED', 'The backend rejected an operation on Kivo.');
/** In milliseconds. */
const life = 30_000;
const { getClient } = serviceBackend;

/** The ledger of the service's own currency, and what operators do about gifts and accounts there. */
export const kivoFinance = {
  readRootKivoFinanceAdmission: (): Promise<ServiceResult<Fresh<KivoLedger>>> =>
    deskLists.read('kivo', async () => {
      const until = serverClock.now() + life;
      const answer = await ask(
        getClient,
        client => client.rpc('read_root_kivo_finance'),
        unreadable,
        reply => readReply(ledger, reply),
      );
      return answer.ok ? { ok: true, data: { data: answer.data, until } } : answer;
    }),

  async listFlagged(): Promise<ServiceResult<Fresh<readonly FlaggedKivo[]>>> {
    const answer = await kivoFinance.readRootKivoFinanceAdmission();
    if (!answer.ok) return answer;
    const items = answer.data.data.queue.map(one => ({ ...one, id: one.itemId }));
    return { ok: true, data: { ...answer.data, data: items } };
  },

  /** The same request counts once. Some operations wait until somebody else has looked at them, too. */
  async applyRootKivoFinanceOperation(
    operation: KivoOperation,
    target: string,
    operation_reason: string,
    request_key: string,
  ): Promise<ServiceResult<Outcome>> {
    const answer = await ask(
      getClient,
      client => client.rpc('apply_root_kivo_finance', { operation, target, operation_reason, request_key }),
      unreadable,
      reply => readReply(outcome, reply),
    );
    if (!answer.ok) return answer;
    return answer.data.state === 'REJECTED' ? rejected : { ok: true, data: answer.data.state };
  },
};
