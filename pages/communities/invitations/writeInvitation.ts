import type { UiLanguageCode } from '#contract/languages.ts';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { getInviteLink } from './inviteLink.ts';

/** What people paste into chats elsewhere, where others may not know Corvela yet. */
export function writeInvitation(community: string, code: string, locale: UiLanguageCode): string {
  const t = createTranslator('community', locale);
  const invitation = `${t('inviteFriend.messagePrefix', { community })}\n${getInviteLink(code)}`;
  // There, the link opens in any browser.
  if (isWebRuntime()) return invitation;
  return `${invitation}\n\n${t('invites.newcomers', { address: serviceWebOrigin, button: t('sidebar.haveInvite') })}`;
}
