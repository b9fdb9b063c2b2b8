import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { parseDate } from '#core/values/parseDate.ts';
import { toWallTime } from '#core/values/zonedTime.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';

/** The start of an event in the pieces that its card is made of. Only whole days have a time zone, and no hour. */
export function eventDate(startsAt: string, locale: UiLanguageCode, zone: { timeZone?: string } = {}) {
  const start = parseDate(startsAt);
  // The backend knows later years than any calendar here.
  if (!start) return { month: '', day: '', weekday: '', when: '' };
  const write = (fields: Intl.DateTimeFormatOptions) =>
    new Intl.DateTimeFormat(getUiLanguageTag(locale), { ...fields, ...zone }).format(start);
  return {
    month: write({ month: 'short' }).replace('.', '').toLocaleUpperCase(locale),
    day: toWallTime(start, zone.timeZone).day,
    weekday: write({ weekday: 'long' }),
    when: zone.timeZone
      ? write({ weekday: 'long' })
      : `${write({ weekday: 'short' })} ${dateTimeService.formatEventTime(start)}`,
  };
}
