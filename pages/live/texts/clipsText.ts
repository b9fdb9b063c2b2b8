import { type ClipsTexts, clipsResources } from '#i18n/locales/clipsResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What screens say of clips and recordings: `const { t, locale } = clipsText.useTexts()`. */
export const clipsText = createLateTexts<ClipsTexts>('clips', clipsResources);
