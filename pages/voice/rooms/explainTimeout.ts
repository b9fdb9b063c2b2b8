import type { OwnTimeout } from '#communities/records/workspaceCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** Why somebody can't enter the rooms of a community for a while. */
export function explainTimeout(community: string, { until }: OwnTimeout): string {
  const locale = localizationService.getLanguage();
  const time = dateTimeService.formatCompactDateTime(until, { locale });
  return createTranslator('voice', locale)('room.timedOut', { community, time });
}
