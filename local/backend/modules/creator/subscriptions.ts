import type { Database } from '../../core/database.ts';
import { bool, int, now, table, time, uuid } from '../../core/schema.ts';

/** Who pays for whose channel, in one of three tiers. Nothing here begins or ends a payment. */
export const channel_subscriptions = table({
  publisher_id: uuid.pk.refs('profiles', 'cascade'),
  subscriber_id: uuid.pk.refs('profiles', 'cascade'),
  tier: int,
  began_at: now,
  period_ends_at: time,
  renewal_cancelled: bool.default(false),
});

const month = 30 * 86_400_000;
const milestones = [12, 6, 3, 1];

/** Undefined for those who don't pay, or no longer. `milestone` is how many months they have kept it up, in steps. */
export function subscriptionOf(db: Database, publisher_id: string, subscriber_id: string) {
  const subscription = db(channel_subscriptions).find({ publisher_id, subscriber_id });
  if (!subscription || Date.parse(subscription.period_ends_at) < Date.now()) return undefined;
  const months = 1 + Math.floor((Date.now() - Date.parse(subscription.began_at)) / month);
  return { tier: subscription.tier, months, milestone: milestones.find(step => step <= months)! };
}
