import { localizationService } from '#i18n/languages/localizationService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { SendDecision } from '../center/sending.ts';
import { financeText } from './financeText.ts';
import { kivoFinance } from './kivoFinance.ts';

export const sendKivoOperation: SendDecision<
  Parameters<typeof kivoFinance.applyRootKivoFinanceOperation>
> = async wish => {
  const answer = await kivoFinance.applyRootKivoFinanceOperation(...wish);
  if (answer.ok && answer.data === 'REVIEW_REQUIRED') {
    const locale = localizationService.getLanguage();
    await financeText.load(locale);
    pushToast(financeText.createTranslator(locale)('reviewRequired'));
  }
  return answer;
};
