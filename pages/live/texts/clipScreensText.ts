import { type ClipScreensTexts, clipScreensResources } from '#i18n/locales/clipScreensResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the screens say where people watch clips and cut them: `const { t, locale } = clipScreensText.useTexts()`. */
export const clipScreensText = await loadLateTexts<ClipScreensTexts>('clipScreens', clipScreensResources);
