import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import type { AppearanceSettings } from './settingsDocument.ts';

/** ISO 8601 text or a date. */
export type Instant = string | Date;

/** Shows times the same way everywhere, as the user's settings say. */
export interface DateTimeService {
  configure(format: { language: UiLanguageCode } & Pick<AppearanceSettings, 'dateStyle' | 'timeFormat'>): void;
  formatMessageTime(instant: Instant, options?: { locale?: string }): string;
  formatCompactDateTime(instant: Instant, options?: { locale?: string }): string;
  formatFullTimestamp(instant: Instant): string;
  formatRelativeTime(instant: Instant, options?: { locale?: string; now?: Instant }): string;
  formatNotificationTimestamp(instant: Instant): string;
  formatEventDay(instant: Instant, options?: { timeZone?: string; locale?: string }): string;
  formatEventTime(instant: Instant, options?: { timeZone?: string }): string;
  formatEventRange(start: Instant, end: Instant): string;
  /** The calendar day as `yyyy-mm-dd`, in the local time zone unless another is named. */
  getCalendarDayKey(instant: Instant, options?: { timeZone?: string }): string;
  parseDate(value: unknown): Date | null;
}

export declare const dateTimeService: DateTimeService;
