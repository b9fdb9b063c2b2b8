import { type ShowcaseTexts, showcaseResources } from '#i18n/locales/showcaseResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What those read who write how a business presents itself. */
export const showcaseText = createLateTexts<ShowcaseTexts>('showcase', showcaseResources);
