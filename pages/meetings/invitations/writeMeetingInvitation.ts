import type { UiLanguageCode } from '#contract/languages.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** A link to a meeting as people paste it into chats elsewhere, where others may not know Corvela yet. */
export function writeMeetingInvitation(room: string, link: string, locale: UiLanguageCode): string {
  const t = createTranslator('meetings', locale);
  return `${t('invite.message', { room })}\n${link}\n\n${t('invite.newcomers', { address: serviceWebOrigin })}`;
}
