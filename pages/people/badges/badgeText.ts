import type { UiLanguageCode } from '#contract/languages.ts';
import type { BadgeTexts } from './badgeSet.ts';

/** What the backend says of a badge, in the reader's language if it can. */
export const badgeText = (texts: BadgeTexts, locale: UiLanguageCode): string => texts[locale] ?? texts.en ?? texts.tr;
