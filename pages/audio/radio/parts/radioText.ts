import { type RadioTexts, radioResources } from '#i18n/locales/radioResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the screens of radio communities say: `const { t } = radioText.useTexts()`. */
export const radioText = createLateTexts<RadioTexts>('radio', radioResources);
