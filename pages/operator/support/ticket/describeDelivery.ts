import type { SupportDeskTexts } from '#i18n/locales/supportDeskResources.ts';
import type { LateTranslator } from '#i18n/translation/createLateTexts.ts';
import type { SupportReplyDelivery } from '../supportRecords.ts';

/** How an answer fares on its way, and what holds it up. */
export function describeDelivery(t: LateTranslator<SupportDeskTexts>, delivery: SupportReplyDelivery | null): string {
  if (!delivery) return t('delivery.unknown');
  const { state, reasonCode, readiness } = delivery;
  // Both may name the same one.
  const reasons = [...new Set([reasonCode, readiness.reasonCode])].filter(reason => reason !== null);
  return [t(`delivery.${state}`), ...reasons.map(reason => t(`reason.${reason}`))].join(' ');
}
