import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

/** The start of an event in the pieces that its card is made of. */
export function eventDate(startsAt: string, locale: UiLanguageCode) {
  const start = new Date(startsAt);
  const write = (fields: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat(locale, fields).format(start);
  return {
    month: write({ month: 'short' }).replace('.', '').toLocaleUpperCase(locale),
    day: start.getDate(),
    weekday: write({ weekday: 'long' }),
    when: `${write({ weekday: 'short' })} ${dateTimeService.formatEventTime(start)}`,
  };
}
