import { type LiveNowTexts, liveNowResources } from '#i18n/locales/liveNowResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the screens say where people find and watch live streams: `const { t, locale } = liveNowText.useTexts()`. */
export const liveNowText = await loadLateTexts<LiveNowTexts>('liveNow', liveNowResources);

export type LiveNowTranslator = ReturnType<typeof liveNowText.createTranslator>;
