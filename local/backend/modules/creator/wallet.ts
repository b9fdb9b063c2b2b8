import { bucket, rpc } from '../../core/module.ts';
import { bool, int, table, text, time, uuid } from '../../core/schema.ts';

export const kivo_wallets = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  locked: bool.default(false),
  purchased: int,
  bonus: int,
  bonus_ends_at: time.null,
});

export const read_my_kivo_wallet = rpc({}, ({ db, me }) => {
  const { locked = false, purchased = 0, bonus = 0, bonus_ends_at = null } = db(kivo_wallets).get(me) ?? {};
  return {
    locked,
    purchasedAvailable: purchased,
    bonusAvailable: bonus,
    nearestSubscriptionExpiry: bonus ? bonus_ends_at : null,
  };
});

export const invoices = table(
  {
    order_id: uuid.pk,
    user_id: uuid.refs('profiles', 'cascade'),
    number: text.unique,
    issued_at: time,
    gross_minor: int,
    storage_path: text,
  },
  { read: (invoice, who) => invoice.user_id === who.uid },
);

export const invoiceFiles = bucket('invoices', {
  types: ['application/pdf'],
  read: (path, who) => who.uid !== null && path.startsWith(`${who.uid}/`),
});
