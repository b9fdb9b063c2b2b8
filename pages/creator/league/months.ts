import { getUiLanguageTag, type UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

/** First days of the present month and the eleven before it, as the backend names months. */
export function listMonths(now = new Date()): readonly string[] {
  const firstOf = (monthsAgo: number) => Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - monthsAgo, 1);
  return Array.from({ length: 12 }, (_, monthsAgo) => new Date(firstOf(monthsAgo)).toISOString().slice(0, 10));
}

export const writeMonth = (monthStart: string, locale: UiLanguageCode): string =>
  new Date(monthStart).toLocaleDateString(getUiLanguageTag(locale), {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });
