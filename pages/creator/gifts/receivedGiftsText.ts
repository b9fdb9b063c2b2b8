import { type ReceivedGiftsTexts, receivedGiftsResources } from '#i18n/locales/receivedGiftsResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What creators read about their gifts: `const { t, locale } = receivedGiftsText.useTexts()`. */
export const receivedGiftsText = createLateTexts<ReceivedGiftsTexts>('receivedGifts', receivedGiftsResources);
