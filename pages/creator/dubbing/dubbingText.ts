import { type DubbingTexts, dubbingResources } from '#i18n/locales/dubbingResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What creators read where they build the voice for their dubbed streams: `const { t } = dubbingText.useTexts()`. */
export const dubbingText = createLateTexts<DubbingTexts>('dubbing', dubbingResources);
