import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';

/** The first day of the month of a moment or of an earlier one, as the backend names months: `2026-12-01`. */
const monthStartOf = (moment: Date, monthsAgo = 0): string =>
  new Date(Date.UTC(moment.getUTCFullYear(), moment.getUTCMonth() - monthsAgo, 1)).toISOString().slice(0, 10);

/** The present month and the eleven before it. */
export const listMonths = (now = new Date()): readonly string[] =>
  Array.from({ length: 12 }, (_, monthsAgo) => monthStartOf(now, monthsAgo));

export const writeMonth = (monthStart: string, locale: UiLanguageCode): string =>
  new Date(monthStart).toLocaleDateString(getUiLanguageTag(locale), {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });
