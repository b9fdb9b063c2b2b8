import { isRecord } from '#core/values/isRecord.ts';
import type { LocalNotificationCopy } from '../notificationItem.ts';

const id = '[\\da-f-]{36}';
const enabledEvent = new RegExp(`^pr186:enabled:${id}:\\d+(\\.\\d+)?$`, 'i');
const graceEvent = new RegExp(`^pr186:grace:${id}:\\d+(\\.\\d+)?$`, 'i');
const priceEvent = new RegExp(`^pr186:price:${id}:${id}$`, 'i');

/** What the backend says about a channel that people pay for. */
export function readChannelNotice(
  source: string,
  metadata: unknown,
  channel: string,
): LocalNotificationCopy | undefined {
  if (enabledEvent.test(source)) return { kind: 'channelStatus', event: 'enabled' };
  if (!isRecord(metadata)) return undefined;
  const { graceUntil, tier, previousCurrency, currency, previousPriceMinor, priceMinor, protectUntil } = metadata;
  if (graceEvent.test(source) && isTime(graceUntil)) return { kind: 'channelStatus', event: 'grace', graceUntil };
  if (!priceEvent.test(source) || !isTier(tier) || !isCurrency(previousCurrency) || currency !== 'TRY')
    return undefined;
  if (!isAmount(previousPriceMinor) || !isAmount(priceMinor) || !isTime(protectUntil)) return undefined;
  return {
    kind: 'channelPrice',
    channel,
    tier,
    beforeMinor: previousPriceMinor,
    beforeCurrency: previousCurrency,
    afterMinor: priceMinor,
    protectUntil,
  };
}

const isTime = (value: unknown): value is string => typeof value === 'string' && !Number.isNaN(Date.parse(value));
const isTier = (value: unknown): value is 1 | 2 | 3 => value === 1 || value === 2 || value === 3;
const isCurrency = (value: unknown): value is string => value === 'TRY' || value === 'USD' || value === 'EUR';
const isAmount = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) > 0;
