import { type DubbingTexts, dubbingResources } from '#i18n/locales/dubbingResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What creators read where they build the voice for their dubbed streams: `const { t } = dubbingText.useTexts()`. */
export const dubbingText = await loadLateTexts<DubbingTexts>('dubbing', dubbingResources);
