import { isOneOf } from '#contract/exchanges/reader.ts';
import { withoutCurrency } from '#i18n/translation/withoutCurrency.ts';

/** How much somebody pays for a channel each month: more, for more. People read "K1" to "K3". */
export const subscriptionTiers = [1, 2, 3] as const;
export type SubscriptionTier = (typeof subscriptionTiers)[number];

/** In hundredths of the currency. */
export type TierPrices = Readonly<Record<SubscriptionTier, number>>;

export const isTier = isOneOf(...subscriptionTiers);

export const isRising = (prices: TierPrices): boolean => prices[1] < prices[2] && prices[2] < prices[3];

/** Reads what somebody has typed: "49", "49,9" or "49.90 TL". */
export function parsePriceInput(typed: string): number | undefined {
  const [, whole, decimals = ''] = /^(\d{1,4})(?:[.,](\d{1,2}))?$/.exec(withoutCurrency(typed, 'TRY')) ?? [];
  return whole === undefined ? undefined : Number(whole) * 100 + Number(decimals.padEnd(2, '0'));
}

/** What creators have of each subscription once the taxes are off, in hundredths of a percent. */
export const creatorShare = 7_000;

interface Cuts {
  readonly share: number;
  /** What the price includes for others, such as taxes. */
  readonly includedRate: number;
  readonly feeRate: number;
}

const whole = 10_000;

/** What is left of a price for whoever is paid. All cuts are in hundredths of a percent. */
export const estimateSubscriptionEarnings = (price: number, { share, includedRate, feeRate }: Cuts): number =>
  Math.floor((((price * whole) / (whole + includedRate) - (price * feeRate) / whole) * share) / whole);
