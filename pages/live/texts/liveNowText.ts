import { type LiveNowTexts, liveNowResources } from '#i18n/locales/liveNowResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the screens say where people find and watch live streams: `const { t, locale } = liveNowText.useTexts()`. */
export const liveNowText = createLateTexts<LiveNowTexts>('liveNow', liveNowResources);

export type LiveNowTranslator = ReturnType<typeof liveNowText.createTranslator>;
