/*
 * Turns loosely typed backend replies into subscription records whose fields have been checked.
 * The two offer readers share one price parser and one check of currency and payments, so a reply
 * that fails either gives no offer. A single record is read whole or not at all, and undefined
 * stands for a refusal. The list of subscriptions is laxer: it drops a bad entry and keeps the
 * rest. No state is kept between calls.
 */
import { isRecord } from '#core/values/isRecord.ts';
import { isTime } from '#core/values/isTime.ts';
import { isRising, isTier, type SubscriptionTier, subscriptionTiers, type TierPrices } from './subscriptionPrices.ts';

/** What a creator has to have before they can offer subscriptions. */
const offerRequirements = [
  'adult',
  'identity',
  'payout',
  'terms',
  'followers',
  'broadcastDays',
  'broadcastSeconds',
  'averageViewers',
  'moderation',
  'accountDays',
] as const;

export interface OfferRequirement {
  readonly key: (typeof offerRequirements)[number];
  readonly met: boolean;
  /** Null for what can't be counted. */
  readonly current: number | null;
  readonly required: number | null;
}

export interface PricingTier {
  readonly tier: SubscriptionTier;
  readonly priceMinor: number;
  readonly minMinor: number;
  readonly maxMinor: number;
  /** Until then the price stays. */
  readonly nextChangeAt: string | null;
}

const statuses = ['disabled', 'active', 'grace', 'paused', 'suspended'] as const;

/** What a creator offers, as they see it themselves. */
export interface PublisherPricing {
  /**
   * One for each known tier, sorted by tier.
   */
  readonly tiers: readonly PricingTier[];
  readonly status: (typeof statuses)[number];
  readonly enabled: boolean;
  readonly eligible: boolean;
  readonly publisherActive: boolean;
  readonly graceUntil: string | null;
  readonly requirements: readonly OfferRequirement[];
}

export interface ChannelOffer {
  readonly prices: TierPrices;
  readonly available: boolean;
}

export interface ChannelSubscriptionRecord {
  readonly tier: SubscriptionTier;
  readonly periodEndsAt: string;
  readonly renewalCancelled: boolean;
}

export interface ActiveChannelSubscription extends ChannelSubscriptionRecord {
  readonly publisherId: string;
  readonly publisherName: string | null;
}

type Reply = Readonly<Record<string, unknown>>;

/**
 * A value that isn't an array counts as an empty list, and entries that aren't records drop out,
 * so callers can destructure entries unchecked. A result shorter than expected is how a caller
 * notices a loss.
 */
const list = (value: unknown): readonly Reply[] => (Array.isArray(value) ? value.filter(isRecord) : []);
const toMoment = (value: unknown): string | null => (isTime(value) ? value : null);
/**
 * Zero is a valid amount. Negative numbers, NaN, infinities and numbers written as text become
 * null.
 */
const toAmount = (value: unknown): number | null =>
  typeof value === 'number' && Number.isFinite(value) && value >= 0 ? value : null;

/** Nothing unless each tier has a price, above the one before. */
function parseTierPrices(tiers: unknown): TierPrices | undefined {
  // The length is compared before entries are filtered. If one tier comes twice in a list of the
  // right length, another has no price and fails the check below.
  if (!Array.isArray(tiers) || tiers.length !== subscriptionTiers.length) return undefined;
  const prices = Object.fromEntries(list(tiers).map(({ tier, priceMinor }) => [tier, priceMinor]));
  // Prices are whole minor units above zero: 499 passes; 0, 4.5 and the text "499" don't. This has
  // to come before `isRising`, which is handed the prices as if they were complete.
  const isWhole = subscriptionTiers.every(tier => Number.isSafeInteger(prices[tier]) && Number(prices[tier]) > 0);
  return isWhole && isRising(prices as TierPrices) ? (prices as TierPrices) : undefined;
}

/** While nobody can pay, an answer that says otherwise isn't one that this application understands. */
const isClosed = ({ currency, paymentsEnabled }: Reply) => currency === 'TRY' && paymentsEnabled === false;

/**
 * All or nothing: one bad tier or requirement refuses the whole reply. Only the two moments may be
 * unreadable, and they become null.
 */
export function readOwnOffer(reply: Reply): PublisherPricing | undefined {
  const { eligibility, enabled, tiers } = reply;
  const prices = parseTierPrices(tiers);
  // Looking the word up narrows its type without a cast. A status that isn't listed gives
  // undefined, which refuses the reply.
  const status = statuses.find(word => word === reply.status);
  if (!isClosed(reply) || !isRecord(eligibility) || !prices || !status || typeof enabled !== 'boolean')
    return undefined;
  const { eligible, publisherActive } = eligibility;
  if (typeof eligible !== 'boolean' || typeof publisherActive !== 'boolean') return undefined;

  // The price comes from the map checked above, not from the entry again. An entry whose limits
  // aren't whole numbers drops out and is noticed by the count below.
  const offered = list(tiers).flatMap(({ tier, minMinor, maxMinor, nextChangeAt }): PricingTier[] =>
    isTier(tier) && Number.isSafeInteger(minMinor) && Number.isSafeInteger(maxMinor)
      ? [
          {
            tier,
            priceMinor: prices[tier],
            nextChangeAt: toMoment(nextChangeAt),
            minMinor: Number(minMinor),
            maxMinor: Number(maxMinor),
          },
        ]
      : [],
  );
  const known = list(eligibility.requirements);
  // Walks the known keys and not the reply, so the order is fixed, unfamiliar requirements are
  // ignored, and the first of two with the same key counts.
  const requirements = offerRequirements.flatMap((key): OfferRequirement[] => {
    const found = known.find(one => one.key === key);
    if (typeof found?.met !== 'boolean') return [];
    return [{ key, met: found.met, current: toAmount(found.current), required: toAmount(found.required) }];
  });
  // Losses show only as shorter lists: nine readable requirements out of the ten refuse the reply.
  if (offered.length < subscriptionTiers.length || requirements.length < offerRequirements.length) return undefined;
  // Sorting in place is fine here, since `offered` is a new array and the reply stays as it came.
  return {
    status,
    enabled,
    eligible,
    publisherActive,
    requirements,
    graceUntil: toMoment(reply.graceUntil),
    tiers: offered.sort((one, other) => one.tier - other.tier),
  };
}

export function readOffer(reply: Reply): ChannelOffer | undefined {
  const prices = parseTierPrices(reply.tiers);
  // Only a plain `true` makes the offer available. A missing flag counts as false, while missing
  // prices refuse the offer.
  return isClosed(reply) && prices ? { prices, available: reply.available === true } : undefined;
}

/**
 * Accepts unknown values, so a null record can be passed as it is. An absent and a malformed
 * subscription both give undefined.
 */
export function readSubscription(value: unknown): ChannelSubscriptionRecord | undefined {
  if (!isRecord(value)) return undefined;
  const { tier, periodEndsAt, renewalCancelled } = value;
  if (!isTier(tier) || !isTime(periodEndsAt) || typeof renewalCancelled !== 'boolean') return undefined;
  return { tier, periodEndsAt, renewalCancelled };
}

/**
 * Lower-case hex digits in groups of 8, 4, 4, 4 and 12, anchored at both ends. Capitals don't
 * match.
 */
const accountId = /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/;

/** Leaves out what isn't whole. */
export const readSubscriptions = ({ items }: Reply): readonly ActiveChannelSubscription[] =>
  list(items).flatMap(item => {
    const subscription = readSubscription(item);
    const { publisherId, publisherName } = item;
    if (!subscription || typeof publisherId !== 'string' || !accountId.test(publisherId)) return [];
    // A missing name becomes null and the entry stays, unlike a bad id, which drops it.
    return [{ ...subscription, publisherId, publisherName: typeof publisherName === 'string' ? publisherName : null }];
  });

export type ChannelSubscriptionCounts = Readonly<Record<'total' | 'K1' | 'K2' | 'K3', number>>;

/**
 * Zero is a count like others, but one missing number of the four refuses them all.
 */
export function readCounts({ total, K1, K2, K3 }: Reply): ChannelSubscriptionCounts | undefined {
  const counts = { total, K1, K2, K3 };
  return Object.values(counts).every(count => typeof count === 'number')
    ? (counts as ChannelSubscriptionCounts)
    : undefined;
}
