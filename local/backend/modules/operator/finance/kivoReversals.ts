import type { Database } from '../../../core/database.ts';
import { int, now, oneOf, type Row, table, text, uuid } from '../../../core/schema.ts';
import { live_kivo_support } from '../../creator/league.ts';
import { kivo_wallets } from '../../creator/wallet.ts';

/** Gifts that were taken back: given back to whoever had paid, or lost because their bank had taken the money back. */
export const kivo_reversals = table({
  gift_id: uuid.pk,
  kind: oneOf('refund', 'chargeback'),
  points: int,
  supporter_user_id: uuid.index,
  /** Whose it was: they read what they have no longer, and when it was taken. */
  creator_user_id: uuid.null.index,
  /** Whoever sends the gift once more pays nothing again. */
  request_id: text.null,
  created_at: now,
});

export type Reversal = Row<typeof kivo_reversals>;

const sum = (amounts: readonly number[]) => amounts.reduce((total, amount) => total + amount, 0);

/**
 * Where all Kivo is, each counted in one place. What is given back to a wallet is issued anew: the Kivo of the gift stay
 * refunded.
 */
export function sumKivo(db: Database) {
  const wallets = db(kivo_wallets).where({});
  const holdingsOf = (some: typeof wallets) => sum(some.map(({ purchased, bonus }) => purchased + bonus));
  const reversed = (kind: 'refund' | 'chargeback') =>
    sum(
      db(kivo_reversals)
        .where({ kind })
        .map(({ points }) => points),
    );
  const available = holdingsOf(wallets.filter(({ locked }) => !locked));
  const locked = holdingsOf(wallets.filter(one => one.locked));
  const spent = sum(
    db(live_kivo_support)
      .where({})
      .map(({ points }) => points),
  );
  return {
    issued: available + locked + spent + reversed('chargeback') + reversed('refund'),
    available,
    spent,
    reversed: reversed('chargeback'),
    refunded: reversed('refund'),
    locked,
  };
}
