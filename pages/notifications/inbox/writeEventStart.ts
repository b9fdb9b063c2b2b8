import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { findTimeZone } from '#core/values/zonedTime.ts';

/** Whole days are told by their date, in the time zone for which they were planned. */
export const writeEventStart = (startsAt: string, timeZone: string | undefined, locale?: UiLanguageCode): string =>
  timeZone
    ? dateTimeService.formatEventDay(startsAt, { timeZone: findTimeZone(timeZone), ...(locale && { locale }) })
    : dateTimeService.formatCompactDateTime(startsAt, locale && { locale });
