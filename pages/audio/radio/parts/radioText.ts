import { type RadioTexts, radioResources } from '#i18n/locales/radioResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the screens of radio communities say: `const { t } = radioText.useTexts()`. */
export const radioText = await loadLateTexts<RadioTexts>('radio', radioResources);
