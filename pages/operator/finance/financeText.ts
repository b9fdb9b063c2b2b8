import { type FinanceTexts, financeResources } from '#i18n/locales/financeResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the desks say: `const { t } = financeText.useTexts()`. */
export const financeText = createLateTexts<FinanceTexts>('finance', financeResources);
