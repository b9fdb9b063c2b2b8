import { type EarningsTexts, earningsResources } from '#i18n/locales/earningsResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What creators read about their earnings: `const { t, locale } = earningsText.useTexts()`. */
export const earningsText = await loadLateTexts<EarningsTexts>('earnings', earningsResources);
