import type { UiLanguageCode } from '#contract/languages.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { type CampaignTexts, campaignsResources } from '#i18n/locales/campaignsResources.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import type { AdCampaign, AdCampaignDraft, CampaignFault, Planning } from './campaign.ts';

/** What people read about ad campaigns: `const { t, locale } = campaignText.useTexts()`. */
export const campaignText = await loadLateTexts<CampaignTexts>('campaigns', campaignsResources);

const dayFormat = (locale: UiLanguageCode) =>
  // The days of a campaign are the same everywhere.
  new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'medium', timeZone: 'UTC' });

const formatCampaignDate = (day: string, locale: UiLanguageCode): string => dayFormat(locale).format(Date.parse(day));

/** Among others of the same year. */
export const writeNearDay = (day: string, locale: UiLanguageCode): string =>
  new Intl.DateTimeFormat(getUiLanguageTag(locale), { day: 'numeric', month: 'short', timeZone: 'UTC' }).format(
    Date.parse(day),
  );

export const writeDays = (
  { startDate, endDate }: Pick<AdCampaignDraft, 'startDate' | 'endDate'>,
  locale: UiLanguageCode,
): string => dayFormat(locale).formatRange(Date.parse(startDate), Date.parse(endDate));

/** Where people would see it. */
export const writePlacements = (
  { placements }: Pick<AdCampaignDraft, 'placements'>,
  locale: UiLanguageCode,
): string => {
  const t = campaignText.createTranslator(locale);
  return placements.map(one => t(`placement.${one}`)).join(' · ') || '—';
};

/** What is to be spent each day, or altogether. */
export function writeBudget(
  { budgetMinor, budgetMode }: Pick<AdCampaignDraft, 'budgetMinor' | 'budgetMode'>,
  currency: string,
  locale: UiLanguageCode,
): string {
  const amount = budgetMinor === null ? '—' : createMoneyFormat(currency, locale).write(budgetMinor);
  return `${amount} · ${campaignText.createTranslator(locale)(`budget.${budgetMode}`)}`;
}

/** What the whole campaign is planned to cost. */
export function writeWholeBudget(
  { currency, plannedNetMinor: net, plannedGrossMinor: gross }: AdCampaign,
  locale: UiLanguageCode,
): string {
  if (net === null) return '—';
  const { write } = createMoneyFormat(currency, locale);
  if (gross === null) return write(net);
  return campaignText.createTranslator(locale)('budget.withTax', { net: write(net), gross: write(gross) });
}

/** What keeps a campaign from going on, and what helps. */
export function writeFault(fault: CampaignFault, planning: Planning, locale: UiLanguageCode): string {
  const t = campaignText.createTranslator(locale);
  const { write } = createMoneyFormat(planning.currency, locale);
  if (fault === 'budget') {
    return t('fault.budget', { least: write(planning.minBudgetMinor), most: write(planning.maxBudgetMinor) });
  }
  if (fault !== 'dates') return t(`fault.${fault}`);
  return t('fault.dates', { first: formatCampaignDate(planning.startDateMin, locale), count: planning.maxDays });
}

/** By words in the backend's codes, of which there are several for each. */
const faults = {
  MEDIA: 'media',
  URL: 'destination',
  DESTINATION: 'destination',
  BUDGET: 'budget',
  DATE: 'dates',
  PLACEMENT: 'placement',
  CREATIVE: 'creative',
  NAME: 'name',
  STREAM: 'stream',
} as const satisfies Record<string, CampaignFault>;

export function explainCampaignRefusal(
  { code, ...rest }: ServiceError,
  planning: Planning,
  locale: UiLanguageCode,
): string {
  const t = campaignText.createTranslator(locale);
  if (/AUTH|FORBIDDEN/.test(code)) return explainFailure({ code, ...rest }, locale);
  if (/REQUEST|CONFLICT|STALE/.test(code)) return t('fault.conflict');
  if (/AUDIENCE|TARGET/.test(code)) return t('fault.audience');
  if (code.includes('OBJECTIVE')) return t('fault.objective');
  const [, fault] = Object.entries(faults).find(([word]) => code.includes(word)) ?? [];
  return fault ? writeFault(fault, planning, locale) : explainFailure({ code, ...rest }, locale);
}
