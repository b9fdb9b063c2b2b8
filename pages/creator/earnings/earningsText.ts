import { type EarningsTexts, earningsResources } from '#i18n/locales/earningsResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What creators read about their earnings: `const { t, locale } = earningsText.useTexts()`. */
export const earningsText = createLateTexts<EarningsTexts>('earnings', earningsResources);
