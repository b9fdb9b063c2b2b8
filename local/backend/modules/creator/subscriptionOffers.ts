import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, int, oneOf, type Row, table, time, uuid } from '../../core/schema.ts';
import { isPublisher, publisher_profiles } from '../live/publishers.ts';
import { community_live_screen_sessions } from '../live/shares.ts';
import { notify } from '../notifications/notifications.ts';
import { nameOf, profiles } from '../people/profiles.ts';
import { user_follows } from '../people/relations.ts';
import { banOf } from './publisherProgram.ts';
import { channel_subscriptions, subscriptionOf } from './subscriptions.ts';

/** What creators ask of those who support their channel. */
export const channel_subscription_offers = table({
  publisher_id: uuid.pk.refs('profiles', 'cascade'),
  status: oneOf('active', 'grace', 'paused').default('active'),
  grace_until: time.null,
});
export const channel_subscription_prices = table({
  publisher_id: uuid.pk.refs('profiles', 'cascade'),
  tier: int.pk,
  price_minor: int,
  /** Of an offer that people could already take. */
  changed_at: time.null,
});

const day = 86_400_000;
const timeBetweenChanges = 30 * day;
/** So long subscribers go on having what they paid for, once their creator may no longer go live. */
const timeToPause = 30 * day;

/** Nothing has to happen at the moment at which an offer pauses. */
const statusOf = ({ status, grace_until }: Row<typeof channel_subscription_offers>) =>
  status === 'grace' && grace_until !== null && Date.parse(grace_until) <= Date.now() ? 'paused' : status;

/** In hundredths of a lira. */
const bounds = [
  { tier: 1, usual: 4_990, minMinor: 2_990, maxMinor: 14_990 },
  { tier: 2, usual: 9_990, minMinor: 5_990, maxMinor: 29_990 },
  { tier: 3, usual: 24_990, minMinor: 14_990, maxMinor: 99_990 },
];

/** Payments are closed: whoever reads an offer is told so. */
const money = { currency: 'TRY', paymentsEnabled: false };
const refuse = (code: string) => ({ ok: false, code });

function describeTiers(db: Database, publisher_id: string) {
  return bounds.map(({ tier, usual, minMinor, maxMinor }) => {
    const { price_minor: priceMinor = usual, changed_at = null } =
      db(channel_subscription_prices).find({ publisher_id, tier }) ?? {};
    const next = changed_at === null ? 0 : Date.parse(changed_at) + timeBetweenChanges;
    const nextChangeAt = next > Date.now() ? new Date(next).toISOString() : null;
    return { tier, priceMinor, minMinor, maxMinor, nextChangeAt };
  });
}

function listRequirements(db: Database, publisher_id: string, acceptsTerms: boolean) {
  const isApproved = isPublisher(db, publisher_id);
  const lately = db(community_live_screen_sessions)
    .where({ broadcaster_user_id: publisher_id, status: 'ended', was_live: true })
    .filter(({ ended_at }) => ended_at !== null && Date.now() - Date.parse(ended_at) < 90 * day);
  const seconds = lately.map(({ started_at, ended_at }) => (Date.parse(ended_at!) - Date.parse(started_at)) / 1000);
  const watched = lately.reduce((sum, { peak_viewer_count }) => sum + peak_viewer_count, 0);
  const created = Date.parse(db(profiles).need(publisher_id).created_at);
  const count = (key: string, current: number, required: number) => ({
    key,
    met: current >= required,
    current: Math.floor(current),
    required,
  });
  const have = (key: string, met: boolean) => ({ key, met, current: null, required: null });
  return [
    // The service has looked at these when it approved them.
    ...['adult', 'identity', 'payout'].map(key => have(key, isApproved)),
    have('terms', acceptsTerms || db(channel_subscription_offers).has({ publisher_id })),
    count('followers', db(user_follows).where({ followed_id: publisher_id }).length, 25),
    count('broadcastDays', new Set(lately.map(({ started_at }) => started_at.slice(0, 10))).size, 3),
    count(
      'broadcastSeconds',
      seconds.reduce((sum, length) => sum + length, 0),
      10 * 3_600,
    ),
    count('averageViewers', lately.length ? watched / lately.length : 0, 5),
    have('moderation', banOf(db, publisher_id) === undefined),
    count('accountDays', (Date.now() - created) / day, 30),
  ];
}

function describeOwn(db: Database, publisher_id: string) {
  const offer = db(channel_subscription_offers).get(publisher_id);
  const requirements = listRequirements(db, publisher_id, false);
  const isHeld = db(publisher_profiles).get(publisher_id)?.status === 'suspended';
  return {
    ok: true,
    ...money,
    enabled: offer !== undefined,
    graceUntil: offer?.grace_until ?? null,
    status: isHeld ? 'suspended' : offer ? statusOf(offer) : 'disabled',
    tiers: describeTiers(db, publisher_id),
    eligibility: {
      eligible: requirements.every(({ met }) => met),
      publisherActive: isPublisher(db, publisher_id),
      requirements,
    },
  };
}

export const read_my_channel_subscription_offer_v1 = rpc({}, ({ db, me }) => describeOwn(db, me));

export const set_my_channel_subscription_offer_v1 = rpc(
  { p_k1_minor: int, p_k2_minor: int, p_k3_minor: int, p_enable: bool, p_accept_terms: bool },
  ({ db, me: publisher_id }, { p_k1_minor, p_k2_minor, p_k3_minor, p_accept_terms }) => {
    if (!isPublisher(db, publisher_id)) return refuse('PUBLISHER_REQUIRED');
    const offer = db(channel_subscription_offers).get(publisher_id);
    const isEligible = listRequirements(db, publisher_id, p_accept_terms).every(({ met }) => met);
    if (!isEligible && !(offer && statusOf(offer) !== 'paused')) return refuse('CHANNEL_OFFER_INELIGIBLE');
    const wanted = [p_k1_minor, p_k2_minor, p_k3_minor];
    const tiers = describeTiers(db, publisher_id).map((tier, at) => ({ ...tier, wanted: wanted[at]! }));
    const isFitting = tiers.every(one => one.wanted >= one.minMinor && one.wanted <= one.maxMinor);
    if (!isFitting || !(p_k1_minor < p_k2_minor && p_k2_minor < p_k3_minor)) return refuse('CHANNEL_PRICE_INVALID');
    const changed = tiers.filter(({ priceMinor, wanted }) => wanted !== priceMinor);
    if (changed.some(({ nextChangeAt }) => nextChangeAt)) return refuse('CHANNEL_PRICE_COOLDOWN');
    if (isEligible && offer?.status !== 'active') {
      db(channel_subscription_offers).upsert({ publisher_id, status: 'active', grace_until: null });
      tellCreator(db, publisher_id, 'enabled');
    }
    for (const { tier, wanted: price_minor } of offer ? changed : tiers) {
      const changed_at = offer ? currentTime() : null;
      db(channel_subscription_prices).upsert({ publisher_id, tier, price_minor, changed_at });
    }
    if (offer) for (const change of changed) tellSubscribers(db, publisher_id, change);
    return describeOwn(db, publisher_id);
  },
);

/** For creators who may no longer go live. */
export function endOffer(db: Database, publisher_id: string): void {
  if (db(channel_subscription_offers).get(publisher_id)?.status !== 'active') return;
  const graceUntil = new Date(Date.now() + timeToPause).toISOString();
  db(channel_subscription_offers).update({ publisher_id }, { status: 'grace', grace_until: graceUntil });
  tellCreator(db, publisher_id, 'grace', { graceUntil });
}

function tellCreator(db: Database, recipient_id: string, event: 'enabled' | 'grace', safe_metadata = {}): void {
  notify(db, {
    recipient_id,
    actor_id: null,
    notification_type: `channel_subscriptions_${event}`,
    category: 'system',
    title: 'Channel subscriptions',
    preview: event === 'enabled' ? 'Your channel can be subscribed to.' : 'Subscriptions to your channel will pause.',
    context_kind: 'profile',
    context_label: nameOf(db, recipient_id),
    source_event_id: `pr186:${event}:${recipient_id}:${Date.now()}`,
    deep_link: `zuvan://user/${recipient_id}`,
    safe_metadata,
  });
}

interface PriceChange {
  readonly tier: number;
  readonly priceMinor: number;
  readonly wanted: number;
}

/** Whoever has paid keeps their price until the time is over that they have paid for. */
function tellSubscribers(db: Database, publisher_id: string, { tier, priceMinor, wanted }: PriceChange): void {
  const change = crypto.randomUUID();
  for (const { subscriber_id: recipient_id, period_ends_at } of db(channel_subscriptions).where({
    publisher_id,
    tier,
  })) {
    if (!subscriptionOf(db, publisher_id, recipient_id)) continue;
    notify(db, {
      recipient_id,
      actor_id: publisher_id,
      notification_type: 'channel_price_changed',
      category: 'system',
      title: 'Subscription price',
      preview: 'The price of a channel that you subscribe to has changed.',
      context_kind: 'profile',
      context_label: nameOf(db, publisher_id),
      source_event_id: `pr186:price:${change}:${recipient_id}`,
      deep_link: `zuvan://user/${publisher_id}`,
      safe_metadata: {
        tier,
        previousPriceMinor: priceMinor,
        previousCurrency: money.currency,
        priceMinor: wanted,
        currency: money.currency,
        protectUntil: period_ends_at,
      },
    });
  }
}

export const read_channel_subscription_offer_v1 = rpc({ p_publisher_id: uuid }, ({ db, me: _ }, { p_publisher_id }) => {
  const offer = db(channel_subscription_offers).get(p_publisher_id);
  if (!offer) return refuse('CHANNEL_OFFER_MISSING');
  const available = statusOf(offer) !== 'paused' && isPublisher(db, p_publisher_id);
  return { ok: true, ...money, available, tiers: describeTiers(db, p_publisher_id) };
});

function describe(db: Database, { publisher_id, subscriber_id, ...row }: Row<typeof channel_subscriptions>) {
  const known = subscriptionOf(db, publisher_id, subscriber_id);
  return (
    known && {
      tier: row.tier,
      periodEndsAt: row.period_ends_at,
      renewalCancelled: row.renewal_cancelled,
      tenureMonths: known.months,
      badgeMilestone: known.milestone,
    }
  );
}

export const read_my_channel_subscription_v1 = rpc(
  { p_publisher_user_id: uuid },
  ({ db, me: subscriber_id }, { p_publisher_user_id: publisher_id }) => {
    const row = db(channel_subscriptions).find({ publisher_id, subscriber_id });
    return { ok: true, isPublisher: isPublisher(db, publisher_id), subscription: (row && describe(db, row)) ?? null };
  },
);

export const list_my_active_channel_subscriptions_v1 = rpc({}, ({ db, me: subscriber_id }) => ({
  ok: true,
  items: db(channel_subscriptions)
    .where({ subscriber_id })
    .flatMap(row => {
      const subscription = describe(db, row);
      const { publisher_id: publisherId } = row;
      return subscription ? [{ ...subscription, publisherId, publisherName: nameOf(db, publisherId) }] : [];
    }),
}));

export const cancel_my_channel_subscription_v1 = rpc(
  { p_publisher_user_id: uuid },
  ({ db, me: subscriber_id }, { p_publisher_user_id: publisher_id }) => {
    if (!subscriptionOf(db, publisher_id, subscriber_id)) return refuse('CHANNEL_SUBSCRIPTION_MISSING');
    db(channel_subscriptions).update({ publisher_id, subscriber_id }, { renewal_cancelled: true });
    return { ok: true };
  },
);

export const read_my_channel_subscription_counts_v1 = rpc({}, ({ db, me: publisher_id }) => {
  if (!isPublisher(db, publisher_id)) return refuse('PUBLISHER_REQUIRED');
  const active = db(channel_subscriptions)
    .where({ publisher_id })
    .filter(({ subscriber_id }) => subscriptionOf(db, publisher_id, subscriber_id));
  const count = (tier: number) => active.filter(one => one.tier === tier).length;
  return { ok: true, total: active.length, K1: count(1), K2: count(2), K3: count(3) };
});
