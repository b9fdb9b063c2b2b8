/*
 * Recognises months such as "2026-03" and writes them out in the reader's language.
 */
import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';

export const isRewardMonth = (period: string): boolean => /^\d{4}-(0[1-9]|1[0-2])$/.test(period);

/** "March 2026" for "2026-03". Other periods stay as they are. */
export function formatRewardPeriod(period: string, language: UiLanguageCode): string {
  if (!isRewardMonth(period)) return period;
  const month = new Intl.DateTimeFormat(getUiLanguageTag(language), {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });
  // The date is midnight UTC on the first. Without the UTC zone above, "2026-03" would become
  // February west of Greenwich.
  return month.format(new Date(`${period}-01`));
}
