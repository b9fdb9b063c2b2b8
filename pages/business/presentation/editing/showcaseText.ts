import { type ShowcaseTexts, showcaseResources } from '#i18n/locales/showcaseResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What those read who write how a business presents itself. */
export const showcaseText = await loadLateTexts<ShowcaseTexts>('showcase', showcaseResources);
