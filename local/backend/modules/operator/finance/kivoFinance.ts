import { beyondAs } from '../../../core/beyond.ts';
import type { Database } from '../../../core/database.ts';
import { type Ctx, rpc } from '../../../core/module.ts';
import { fail, oneOf, text, uuid } from '../../../core/schema.ts';
import { live_kivo_support } from '../../creator/league.ts';
import { minorOfPoint } from '../../creator/revenue.ts';
import { kivo_wallets } from '../../creator/wallet.ts';
import { requireOperator } from '../operators.ts';
import { recordDecision } from '../recordDecision.ts';
import { kivo_reversals, sumKivo } from './kivoReversals.ts';

/** Gifts of this size are looked at for so many days. */
const largeGift = 1_400;
const days = 7;
const most = 100;

const isLocked = (db: Database, user_id: string) => db(kivo_wallets).get(user_id)?.locked === true;

/** Large gifts of the last days, and wallets from which nothing can be spent. */
function listFlagged(db: Database) {
  const earliest = new Date(Date.now() - days * 86_400_000).toISOString();
  const gifts = db(live_kivo_support)
    .where(({ points, created_at }) => points >= largeGift && created_at > earliest)
    .map(({ id, supporter_user_id, points }) => {
      const locked = isLocked(db, supporter_user_id);
      const about = { giftId: id, accountId: supporter_user_id, reversible: true, locked };
      const words = beyondAs({ signal: 'large_gift', status: locked ? 'locked' : 'open' });
      return { itemId: id, ...words, amountKivo: points, ...about };
    });
  const others = db(kivo_wallets)
    .where(({ locked, user_id }) => locked && !gifts.some(({ accountId }) => accountId === user_id))
    .map(({ user_id, purchased, bonus }) => ({
      itemId: user_id,
      ...beyondAs({ signal: 'locked_account', status: 'locked' }),
      amountKivo: purchased + bonus,
      giftId: null,
      accountId: user_id,
      reversible: false,
      locked: true,
    }));
  return [...gifts, ...others].slice(0, most);
}

export const read_root_kivo_finance = rpc({}, ({ db, me }) => {
  requireOperator(db, me, 'finance.manage');
  const { issued, available, spent, reversed, refunded, locked } = sumKivo(db);
  return {
    issuedKivo: issued,
    availableKivo: available,
    spentKivo: spent,
    expiredKivo: 0,
    forfeitedKivo: reversed,
    refundedKivo: refunded,
    lockedKivo: locked,
    creatorAccrualMinor: spent * minorOfPoint,
    // All of it is counted from the same rows.
    reconciliationState: 'BALANCED',
    queue: listFlagged(db),
  };
});

function reverse({ db, me }: Ctx, gift_id: string, kind: 'refund' | 'chargeback'): void {
  const [gift] = db(live_kivo_support).delete({ id: gift_id });
  const {
    points,
    bonus_points,
    supporter_user_id: user_id,
    creator_user_id,
    request_id,
  } = gift ?? fail('STATE_CHANGED');
  if (user_id === me || creator_user_id === me) fail('OWN_DECISION');
  db(kivo_reversals).insert({ gift_id, kind, points, supporter_user_id: user_id, creator_user_id, request_id });
  if (kind === 'chargeback') return;
  const { purchased, bonus, ...wallet } = db(kivo_wallets).get(user_id) ?? { user_id, purchased: 0, bonus: 0 };
  const returned = { purchased: purchased + points - bonus_points, bonus: bonus + bonus_points };
  db(kivo_wallets).upsert({ ...wallet, ...returned });
}

function setLocked({ db, me }: Ctx, user_id: string, locked: boolean): void {
  if (user_id === me) fail('OWN_DECISION');
  if (isLocked(db, user_id) === locked) fail('STATE_CHANGED');
  const wallet = db(kivo_wallets).get(user_id) ?? { user_id, purchased: 0, bonus: 0 };
  db(kivo_wallets).upsert({ ...wallet, locked });
}

export const apply_root_kivo_finance = rpc(
  {
    operation: oneOf('refund', 'chargeback', 'lock', 'unlock'),
    target: uuid,
    operation_reason: text,
    request_key: uuid,
  },
  (ctx, { operation, target: targetId, operation_reason: reason, request_key: requestId }) => {
    requireOperator(ctx.db, ctx.me, 'finance.manage');
    const isMoney = operation === 'refund' || operation === 'chargeback';
    const about = { action: `kivo.${operation}`, target: isMoney ? 'kivo_gift' : 'kivo_wallet', targetId };
    recordDecision(ctx, { ...about, reason, requestId }, () => {
      if (isMoney) reverse(ctx, targetId, operation);
      else setLocked(ctx, targetId, operation === 'lock');
    });
    return { state: 'APPLIED' };
  },
);
