import { type ClipsTexts, clipsResources } from '#i18n/locales/clipsResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What screens say of clips and recordings: `const { t, locale } = clipsText.useTexts()`. */
export const clipsText = await loadLateTexts<ClipsTexts>('clips', clipsResources);
