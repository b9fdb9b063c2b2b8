import { type ClipScreensTexts, clipScreensResources } from '#i18n/locales/clipScreensResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the screens say where people watch clips and cut them: `const { t, locale } = clipScreensText.useTexts()`. */
export const clipScreensText = createLateTexts<ClipScreensTexts>('clipScreens', clipScreensResources);
