import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { hasMembers } from '#core/values/hasMembers.ts';
import { flag, id, one, optional, record, version } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import { createMemberCalls } from '../contract/createMemberCalls.ts';
import { lasting } from '../contract/lasting.ts';
import { isSameShown, type ShownProduct, shownProduct } from '../product/shownProduct.ts';

const reply = record({
  source: one('businessProductPriceAlerts'),
  data: record({
    target: shownProduct,
    availability: one('available', 'unavailable'),
    subscription: record({ enabled: flag, version }),
    applied: optional(record({ requestId: id, enabled: flag, version })),
  }),
});

export interface PriceAlert {
  readonly isOn: boolean;
  /** Without an exact price that could drop, an alert can only be turned off. */
  readonly hasPrice: boolean;
  readonly version: string;
}

const unreadable = failure('INVALID_RESPONSE', 'The answer to a price alert is about something else.');

/** Tells the signed-in person when a product gets cheaper: one variant of it, in one country. */
export function createPriceAlertService(backend: Pick<ServiceBackend, 'getClient'>) {
  const callSignedIn = createMemberCalls(backend);

  async function call(
    procedure: string,
    target: ShownProduct,
    args: object,
    /** What has to have been done, for those who change something. */
    wish?: { readonly requestId: string; readonly enabled: boolean; readonly version: string },
  ): Promise<ServiceResult<Fresh<PriceAlert>>> {
    const answer = await callSignedIn(procedure, { target, ...args }, lasting(reply));
    if (!answer.ok) return answer;
    const { data, until } = answer.data;
    const { target: shown, subscription, availability, applied } = data.data;
    if (!isSameShown(shown, target) || !(wish ? applied && hasMembers(applied, wish) : !applied)) return unreadable;
    const alert = {
      isOn: subscription.enabled,
      version: subscription.version,
      hasPrice: availability === 'available',
    };
    return { ok: true, data: { data: alert, until } };
  }
  return {
    getState: (target: ShownProduct) => call('get_business_product_price_alert_v1', target, {}),

    /** Refused with `VERSION_CONFLICT` when it isn't any more what the person has seen. */
    setEnabled: (target: ShownProduct, isOn: boolean, seenVersion: string, requestId: string) =>
      call(
        'set_business_product_price_alert_v1',
        target,
        { target_enabled: isOn, target_expected_version: seenVersion, target_request_id: requestId },
        { requestId, enabled: isOn, version: String(BigInt(seenVersion) + 1n) },
      ),
  };
}

export type PriceAlertService = ReturnType<typeof createPriceAlertService>;

export const priceAlertService: PriceAlertService = createPriceAlertService(serviceBackend);
