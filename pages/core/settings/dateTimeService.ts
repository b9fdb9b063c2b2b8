import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag, normalizeUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { serverClock } from '../backend/serverClock.ts';
import { findFirstWeekday } from '../values/findFirstWeekday.ts';
import { parseDate } from '../values/parseDate.ts';
import type { AppearanceSettings } from './settingsDocument.ts';

/** ISO 8601 text or a date. */
type Instant = string | Date;

/** Shows times the same way everywhere, as the user's settings say. What is no valid instant gives an empty text. */
export interface DateTimeService {
  configure(format: { language: UiLanguageCode } & Pick<AppearanceSettings, 'dateStyle' | 'timeFormat'>): void;
  /** The time alone for today, with the weekday for the last week, with the day for everything else. */
  formatMessageTime(instant: Instant, options?: { locale?: string }): string;
  /** The same where there is little room: only one of the three. */
  formatListTime(instant: Instant): string;
  formatCompactDateTime(instant: Instant, options?: { locale?: string }): string;
  formatFullTimestamp(instant: Instant): string;
  formatRelativeTime(instant: Instant, options?: { locale?: string; now?: Instant }): string;
  formatNotificationTimestamp(instant: Instant): string;
  formatEventDay(instant: Instant, options?: { timeZone?: string; locale?: string }): string;
  /** Day and time of what people plan: "Sat, Oct 17, 20:30". With another time zone the text names it. */
  formatEventStart(instant: Instant, options?: { timeZone?: string }): string;
  /** The time of day alone, also for messages under a heading that names their day. */
  formatEventTime(instant: Instant, options?: { timeZone?: string }): string;
  formatEventRange(start: Instant, end?: Instant | null): string;
  /** The calendar day as `yyyy-mm-dd`, in the local time zone unless another is named. */
  getCalendarDayKey(instant: Instant, options?: { timeZone?: string }): string;
  parseDate(value: unknown): Date | null;
  /** For whoever writes times without this service: `en-GB-u-fw-mon-hc-h23`. */
  getTag(): string;
}

interface FormatOptions {
  locale?: string | undefined;
  timeZone?: string | undefined;
}

const dayLength = 86_400_000;
const months = { system: 'short', numeric: 'numeric', descriptive: 'long' } as const;
const weekdays = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
const relativeUnits = [
  ['year', 365 * dayLength],
  ['month', 30 * dayLength],
  ['week', 7 * dayLength],
  ['day', dayLength],
  ['hour', 3_600_000],
  ['minute', 60_000],
] as const;

export function createDateTimeService(): DateTimeService {
  let settings: Parameters<DateTimeService['configure']>[0] = {
    language: 'en',
    dateStyle: 'system',
    timeFormat: 'system',
  };

  const tagOf = (locale: string | undefined) =>
    formattingTag(locale === undefined ? settings.language : normalizeUiLanguage(locale));

  /** English says little of where somebody lives; the system's language says more, also when it is another. */
  const firstDay = () =>
    weekdays[findFirstWeekday(settings.language === 'en' ? systemLanguageTag() : tagOf(undefined))];

  const time = (): Intl.DateTimeFormatOptions => {
    const is12Hours = settings.timeFormat === 'system' ? has12Hours(tagOf(undefined)) : settings.timeFormat === '12h';
    return is12Hours
      ? { hour: 'numeric', minute: '2-digit', hourCycle: 'h12' }
      : { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' };
  };

  /** Names the year only of days in another one. */
  const day = (date: Date): Intl.DateTimeFormatOptions => ({
    day: 'numeric',
    month: months[settings.dateStyle],
    ...(date.getFullYear() !== new Date().getFullYear() && { year: 'numeric' }),
  });

  function format(
    instant: Instant,
    choose: (date: Date) => Intl.DateTimeFormatOptions,
    { locale, timeZone }: FormatOptions = {},
  ): string {
    const date = parseDate(instant);
    return date ? getFormat(tagOf(locale), choose(date), timeZone).format(date) : '';
  }

  /** Nothing for today. */
  function dayForPast(date: Date): Intl.DateTimeFormatOptions {
    const daysAgo = Math.round((startOfDay(new Date()) - startOfDay(date)) / dayLength);
    if (daysAgo === 0) return {};
    return daysAgo > 0 && daysAgo < 7 ? { weekday: 'short' } : day(date);
  }

  const formatMessageTime = (instant: Instant, options?: FormatOptions): string =>
    format(instant, date => ({ ...dayForPast(date), ...time() }), options);

  const formatCompactDateTime: DateTimeService['formatCompactDateTime'] = (instant, options) =>
    format(instant, date => ({ ...day(date), ...time() }), options);

  return {
    configure({ language, dateStyle, timeFormat }) {
      settings = { language, dateStyle, timeFormat };
    },
    formatMessageTime,
    formatListTime: instant =>
      format(instant, date => {
        const past = dayForPast(date);
        return Object.keys(past).length ? past : time();
      }),
    formatNotificationTimestamp: instant => formatMessageTime(instant),
    formatCompactDateTime,
    formatFullTimestamp: instant =>
      format(instant, date => ({ weekday: 'long', ...day(date), year: 'numeric', ...time() })),
    formatRelativeTime(instant, { locale, now = new Date(serverClock.now()) } = {}) {
      const [date, reference] = [parseDate(instant), parseDate(now)];
      if (!date || !reference) return '';
      const passed = date.getTime() - reference.getTime();
      const [unit, length] = relativeUnits.find(([, length]) => Math.abs(passed) >= length) ?? ['second', Infinity];
      // "Yesterday" would mean a calendar day, which a number of hours can't tell; only "now" is worth a word.
      const numeric = unit === 'second' ? 'auto' : 'always';
      return getRelativeFormat(tagOf(locale), numeric).format(Math.trunc(passed / length), unit);
    },
    formatEventDay: (instant, options) => format(instant, date => ({ weekday: 'long', ...day(date) }), options),
    formatEventStart: (instant, options) =>
      format(
        instant,
        date => ({ weekday: 'short', ...day(date), ...time(), ...(options?.timeZone && { timeZoneName: 'short' }) }),
        options,
      ),
    formatEventTime: (instant, options) => format(instant, time, options),
    formatEventRange(start, end) {
      const [from, to] = [parseDate(start), parseDate(end)];
      if (!from || !to) return formatCompactDateTime(start);
      return getFormat(tagOf(undefined), { ...day(from), ...time() }).formatRange(from, to);
    },
    getCalendarDayKey(instant, { timeZone } = {}) {
      const date = parseDate(instant);
      if (!date) return '';
      const fields = { year: 'numeric', month: '2-digit', day: '2-digit' } as const;
      const parts = getFormat('en', fields, timeZone).formatToParts(date);
      return ['year', 'month', 'day'].map(type => parts.find(part => part.type === type)?.value).join('-');
    },
    parseDate,
    getTag: () => `${tagOf(undefined)}-u-fw-${firstDay()}-hc-${time().hourCycle}`,
  };
}

export const dateTimeService = createDateTimeService();

/** Making a format takes longer than using it a hundred times, and a list of messages needs the same one for each. */
const formats = new Map<string, Intl.DateTimeFormat>();

function getFormat(tag: string, fields: Intl.DateTimeFormatOptions, timeZone?: string): Intl.DateTimeFormat {
  // A format keeps to the time zone in which the computer was when it was made.
  const key = JSON.stringify([tag, fields, timeZone ?? ownOffsets()]);
  const format = formats.get(key) ?? createFormat(tag, fields, timeZone);
  formats.set(key, format);
  return format;
}

/** In January and in July: many places share their clocks for half a year. */
function ownOffsets(): number[] {
  const year = new Date().getFullYear();
  return [0, 6].map(month => new Date(year, month).getTimezoneOffset());
}

const relativeFormats = new Map<string, Intl.RelativeTimeFormat>();

function getRelativeFormat(tag: string, numeric: 'auto' | 'always'): Intl.RelativeTimeFormat {
  const key = `${tag} ${numeric}`;
  const format = relativeFormats.get(key) ?? new Intl.RelativeTimeFormat(tag, { style: 'short', numeric });
  relativeFormats.set(key, format);
  return format;
}

/** Time zones come from other people's records: an unknown one means local time. */
function createFormat(tag: string, fields: Intl.DateTimeFormatOptions, timeZone?: string): Intl.DateTimeFormat {
  try {
    return new Intl.DateTimeFormat(tag, { ...fields, timeZone });
  } catch {
    return new Intl.DateTimeFormat(tag, fields);
  }
}

/** The system's own tag for its own language: it knows the region, and so the order of day and month. */
function formattingTag(language: UiLanguageCode): string {
  const systemTag = systemLanguageTag();
  return systemTag.toLowerCase().split('-')[0] === language ? systemTag : getUiLanguageTag(language);
}

/** Asking a format for its options takes longer than using it. */
const hourFormats = new Map<string, boolean>();

function has12Hours(tag: string): boolean {
  const known = hourFormats.get(tag) ?? getFormat(tag, { hour: 'numeric' }).resolvedOptions().hour12 ?? false;
  hourFormats.set(tag, known);
  return known;
}

const systemLanguageTag = () => globalThis.navigator?.language ?? 'en';
const startOfDay = (date: Date) => new Date(date).setHours(0, 0, 0, 0);
