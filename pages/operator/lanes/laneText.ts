import { type ReviewLanesTexts, reviewLanesResources } from '#i18n/locales/reviewLanesResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the desks say: `const { t } = laneText.useTexts()`. */
export const laneText = createLateTexts<ReviewLanesTexts>('reviewLanes', reviewLanesResources);
