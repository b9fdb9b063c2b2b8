import { type FinanceTexts, financeResources } from '#i18n/locales/financeResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the desks say: `const { t } = financeText.useTexts()`. */
export const financeText = await loadLateTexts<FinanceTexts>('finance', financeResources);
