import type { SupportDeskTexts } from '#i18n/locales/supportDeskResources.ts';
import type { LateTranslator } from '#i18n/translation/createLateTexts.ts';
import type { SupportReplyDelivery } from '../supportRecords.ts';

/** Why nothing at all can be sent. */
const unready: Partial<Record<string, 'disabled' | 'template'>> = {
  EMAIL_DELIVERY_DISABLED: 'disabled',
  EMAIL_TEMPLATE_BINDING_INVALID: 'template',
};

/** How an answer fares on its way, and what holds it up. */
export function describeDelivery(t: LateTranslator<SupportDeskTexts>, delivery: SupportReplyDelivery | null): string {
  if (!delivery) return t('delivery.unknown');
  const { state, reasonCode, readiness } = delivery;
  return [
    t(`delivery.${state}`),
    ...(reasonCode ? [t(`reason.${reasonCode}`)] : []),
    ...(readiness.state === 'not_evaluated' ? [t('readiness.unknown')] : []),
    // What holds up everything may be what held up this one.
    ...(readiness.state === 'awaiting_configuration' && readiness.reasonCode && readiness.reasonCode !== reasonCode
      ? [t(`readiness.${unready[readiness.reasonCode] ?? 'unavailable'}`)]
      : []),
  ].join(' ');
}
