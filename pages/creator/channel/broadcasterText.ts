import { type BroadcasterTexts, broadcasterResources } from '#i18n/locales/broadcasterResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What somebody's channel says: `const { t, locale } = broadcasterText.useTexts()`. */
export const broadcasterText = await loadLateTexts<BroadcasterTexts>('broadcaster', broadcasterResources);
