import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

/** By the date: when clocks change, a day has 23 or 25 hours. */
const dayBefore = (day: string) => new Date(Date.parse(day) - 86_400_000).toISOString().slice(0, 10);

export function DayHeading({ time }: { time: string }) {
  const { t } = useTranslation('messaging');
  const day = dateTimeService.getCalendarDayKey(time);
  const today = dateTimeService.getCalendarDayKey(new Date());
  const label = () => {
    if (day === today) return t('redesign.dayToday');
    return day === dayBefore(today) ? t('redesign.dayYesterday') : dateTimeService.formatEventDay(time);
  };
  return <h2 className="direct-day">{label()}</h2>;
}
