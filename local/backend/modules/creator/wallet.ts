import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { bucket, rpc } from '../../core/module.ts';
import { bool, currentTime, int, table, text, time, uuid } from '../../core/schema.ts';

export const kivo_wallets = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  locked: bool.default(false),
  purchased: int,
  bonus: int,
  bonus_ends_at: time.null,
});

/** What somebody can spend now. */
function openWallet(db: Database, user_id: string) {
  const { locked = false, purchased = 0, bonus = 0, bonus_ends_at = null } = db(kivo_wallets).get(user_id) ?? {};
  const isOver = bonus_ends_at !== null && bonus_ends_at < currentTime();
  return { locked, purchased, bonus: isOver ? 0 : bonus, bonus_ends_at };
}

/** What came with a subscription goes first. Answers how much that was, or why nothing was taken. */
export function spendKivo(db: Database, user_id: string, amount: number): number | 'WALLET_LOCKED' | 'WALLET_TOO_LOW' {
  const { locked, purchased, bonus } = openWallet(db, user_id);
  if (locked) return 'WALLET_LOCKED';
  if (amount > purchased + bonus) return 'WALLET_TOO_LOW';
  const fromBonus = Math.min(bonus, amount);
  db(kivo_wallets).update({ user_id }, { bonus: bonus - fromBonus, purchased: purchased - (amount - fromBonus) });
  return fromBonus;
}

export const read_my_kivo_wallet = rpc({}, ({ db, me }) => {
  const { locked, purchased, bonus, bonus_ends_at } = openWallet(db, me);
  return {
    // Without it the wallet says that it isn't offered here.
    ...beyond({
      locked,
      purchasedAvailable: purchased,
      bonusAvailable: bonus,
      nearestSubscriptionExpiry: bonus ? bonus_ends_at : null,
    }),
  };
});

/** Without it nobody finds their invoices. */
export const invoices = beyond(
  table(
    {
      order_id: uuid.pk,
      user_id: uuid.refs('profiles', 'cascade'),
      number: text.unique,
      issued_at: time,
      gross_minor: int,
      storage_path: text,
    },
    { read: (invoice, who) => invoice.user_id === who.uid },
  ),
);

export const invoiceFiles = beyond(
  bucket('invoices', {
    types: ['application/pdf'],
    read: (path, who) => who.uid !== null && path.startsWith(`${who.uid}/`),
  }),
);
