import { type BroadcasterTexts, broadcasterResources } from '#i18n/locales/broadcasterResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What somebody's channel says: `const { t, locale } = broadcasterText.useTexts()`. */
export const broadcasterText = createLateTexts<BroadcasterTexts>('broadcaster', broadcasterResources);
