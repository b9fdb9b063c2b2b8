import { type ReviewLanesTexts, reviewLanesResources } from '#i18n/locales/reviewLanesResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the desks say: `const { t } = reviewLaneTexts.useTexts()`. */
export const reviewLaneTexts = createLateTexts<ReviewLanesTexts>('reviewLanes', reviewLanesResources);
