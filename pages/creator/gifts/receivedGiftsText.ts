import { type ReceivedGiftsTexts, receivedGiftsResources } from '#i18n/locales/receivedGiftsResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What creators read about their gifts: `const { t, locale } = receivedGiftsText.useTexts()`. */
export const receivedGiftsText = await loadLateTexts<ReceivedGiftsTexts>('receivedGifts', receivedGiftsResources);
