import { type ReviewLanesTexts, reviewLanesResources } from '#i18n/locales/reviewLanesResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the desks say: `const { t } = reviewLaneTexts.useTexts()`. */
export const reviewLaneTexts = await loadLateTexts<ReviewLanesTexts>('reviewLanes', reviewLanesResources);
