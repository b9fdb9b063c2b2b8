import type { Fresh } from '#business/contract/businessCalls.ts';
import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { flag, id, list, one, optional, record, text, type ValueOf, wholeNumber } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const word = text(80);

const item = record({
  itemId: text(200),
  signal: word,
  status: word,
  amountKivo: wholeNumber(),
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

const snapshot = record({
  ...(Object.fromEntries(balances.map(name => [name, wholeNumber()])) as Record<
    Balance,
    ReturnType<typeof wholeNumber>
  >),
  creatorAccrualMinor: wholeNumber(),
  reconciliationState: word,
  queue: optional(list(item, 500)),
});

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
  async read(): Promise<ServiceResult<Fresh<ValueOf<typeof snapshot>>>> {
    const until = serverClock.now() + life;
    const answer = await ask(
      getClient,
      client => client.rpc('read_root_kivo_finance'),
      unreadable,
      reply => readReply(snapshot, reply),
    );
    return answer.ok ? { ok: true, data: { data: answer.data, until } } : answer;
  },

  async listFlagged(): Promise<ServiceResult<Fresh<readonly FlaggedKivo[]>>> {
    const answer = await kivoFinance.read();
    if (!answer.ok) return answer;
    const queue = answer.data.data.queue ?? [];
    return { ok: true, data: { ...answer.data, data: queue.map(one => ({ ...one, id: one.itemId })) } };
  },

  /** The same request counts once. Some operations wait until somebody else has looked at them, too. */
  async apply(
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
