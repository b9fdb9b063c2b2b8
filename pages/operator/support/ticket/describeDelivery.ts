import type { SupportDeskTexts } from '#i18n/locales/supportDeskResources.ts';
import type { LateTranslator } from '#i18n/translation/createLateTexts.ts';
import type { ReplyDelivery } from '../supportRecords.ts';

/** How an answer fares on its way, and what holds it up. */
export function describeDelivery(t: LateTranslator<SupportDeskTexts>, delivery: ReplyDelivery | null): string {
  if (!delivery) return t('delivery.unknown');
  const { state, reasonCode, readiness } = delivery;
  const reasons = new Set([reasonCode, readiness.reasonCode]);
  return [t(`delivery.${state}`), ...[...reasons].map(reason => reason && t(`reason.${reason}`))]
    .filter(Boolean)
    .join(' ');
}
