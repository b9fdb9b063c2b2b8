import { id, int, now, oneOf, table, text, uuid } from '../../../core/schema.ts';
import { nameOf } from '../../people/profiles.ts';
import type { ReviewLane } from '../reviewLanes.ts';

/** What creators are owed, as the bookkeeping tells it. Nothing is paid out here. */
export const publisher_payouts = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  currency: text.default('TRY'),
  amount_minor: int,
  status: oneOf('requested', 'review_required', 'approved', 'processing', 'paid', 'failed', 'cancelled', 'reversed'),
  updated_at: now,
});

export const publisherPayoutsLane: ReviewLane = {
  permission: 'finance.manage',
  rows: db =>
    db(publisher_payouts)
      .where({})
      .map(({ id, user_id, currency: title, amount_minor, status, updated_at: updatedAt }) => ({
        id,
        title,
        status,
        updatedAt,
        detail: nameOf(db, user_id),
        amountMinor: String(amount_minor),
      })),
};
