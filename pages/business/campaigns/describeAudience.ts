import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import type { AdCampaignDraft } from './campaign.ts';
import { campaignText } from './campaignText.ts';

export const nameOf = (type: 'region' | 'language', code: string, locale: UiLanguageCode): string =>
  new Intl.DisplayNames(getUiLanguageTag(locale), { type }).of(code) ?? code;

/** Whom a campaign is for. */
export function describeAudience({ country, language }: AdCampaignDraft['audience'], locale: UiLanguageCode): string {
  const t = campaignText.createTranslator(locale);
  return [
    country ? nameOf('region', country, locale) : t('audience.everywhere'),
    language ? nameOf('language', language, locale) : t('audience.languages'),
  ].join(' · ');
}
