import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { InviteCampaignRecord } from '../communityInvite.ts';
import { inviteCopy } from '../inviteCopy.ts';

/** How many have come with it, and until when others may. */
export function describeInvite(invite: InviteCampaignRecord, locale: UiLanguageCode): string {
  const { uses, maxUses: limit, expiresAt } = invite;
  const t = createTranslator('community', locale);
  const copy = inviteCopy(locale);
  const time = expiresAt && dateTimeService.formatCompactDateTime(expiresAt, { locale });
  return [
    limit === null ? copy.usedFreely({ uses }) : copy.used({ uses, limit }),
    time ? t('privateInvite.activeUntil', { time }) : t('privateInvite.noExpiry'),
  ].join(' · ');
}
