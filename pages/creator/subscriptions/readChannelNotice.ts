import { isOneOf } from '#contract/exchanges/reader.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isTime } from '#core/values/isTime.ts';
import { isTier, type SubscriptionTier } from './subscriptionPrices.ts';

/** A channel that people pay for has opened, or closes once the time is over in which they still have what they paid for. */
export type ChannelStatusNotice =
  { readonly event: 'enabled' } | { readonly event: 'grace'; readonly graceUntil: string };

/** What a tier of a channel costs from now on. Whoever is subscribed pays the old price for some time yet. */
export interface ChannelPriceNotice {
  readonly channel: string;
  readonly tier: SubscriptionTier;
  readonly beforeMinor: number;
  readonly beforeCurrency: string;
  readonly afterMinor: number;
  readonly protectUntil: string;
}

const id = '[\\da-f-]{36}';
const enabledEvent = new RegExp(`^pr186:enabled:${id}:\\d+(\\.\\d+)?$`, 'i');
const graceEvent = new RegExp(`^pr186:grace:${id}:\\d+(\\.\\d+)?$`, 'i');
const priceEvent = new RegExp(`^pr186:price:${id}:${id}$`, 'i');

export function readStatusNotice(source: string, metadata: unknown): ChannelStatusNotice | undefined {
  if (enabledEvent.test(source)) return { event: 'enabled' };
  const graceUntil = isRecord(metadata) ? metadata.graceUntil : undefined;
  return graceEvent.test(source) && isTime(graceUntil) ? { event: 'grace', graceUntil } : undefined;
}

export function readPriceNotice(source: string, metadata: unknown, channel: string): ChannelPriceNotice | undefined {
  if (!priceEvent.test(source) || !isRecord(metadata)) return undefined;
  const { tier, previousCurrency, currency, previousPriceMinor, priceMinor, protectUntil } = metadata;
  if (!isTier(tier) || !isCurrency(previousCurrency) || currency !== 'TRY') return undefined;
  if (!isAmount(previousPriceMinor) || !isAmount(priceMinor) || !isTime(protectUntil)) return undefined;
  return {
    channel,
    tier,
    beforeMinor: previousPriceMinor,
    beforeCurrency: previousCurrency,
    afterMinor: priceMinor,
    protectUntil,
  };
}

const isCurrency = isOneOf('TRY', 'USD', 'EUR');
const isAmount = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) > 0;
