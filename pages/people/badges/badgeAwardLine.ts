import type { UiLanguageCode } from '#contract/languages.ts';
import { formatRewardPeriod, isRewardMonth } from '../records/formatRewardPeriod.ts';
import type { ProfileBadge } from './badgeSet.ts';
import { badgeText } from './badgeText.ts';

/** What tells a badge from others of its kind: its month, and how often a title was won. */
export const badgeAwardLine = ({ periodKey, prestigeCount }: ProfileBadge, locale: UiLanguageCode): string =>
  [
    periodKey && isRewardMonth(periodKey) ? formatRewardPeriod(periodKey, locale) : '',
    prestigeCount > 1 ? `×${prestigeCount}` : '',
  ]
    .filter(Boolean)
    .join(' · ');

/** For places that name a badge in one piece. */
export const nameBadge = (badge: ProfileBadge, locale: UiLanguageCode): string =>
  [badgeText(badge.catalog.name_i18n, locale), badgeAwardLine(badge, locale)].filter(Boolean).join(' · ');
