import type { UiLanguageCode } from '#contract/languages.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';

/**
 * The present month and those before it, as the backend names months: `2026-12-01`. The list goes eleven months beyond the
 * chosen one, so people get to any.
 */
export function listMonths(chosen: string, now = new Date(serverClock.now())): readonly string[] {
  const [year, month] = [now.getUTCFullYear(), now.getUTCMonth()];
  const last = chosen ? new Date(chosen) : now;
  const passed = (year - last.getUTCFullYear()) * 12 + month - last.getUTCMonth();
  return Array.from({ length: passed + 12 }, (_, monthsAgo) =>
    new Date(Date.UTC(year, month - monthsAgo)).toISOString().slice(0, 10),
  );
}

export const writeMonth = (monthStart: string, locale: UiLanguageCode): string =>
  new Date(monthStart).toLocaleDateString(getUiLanguageTag(locale), {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });
