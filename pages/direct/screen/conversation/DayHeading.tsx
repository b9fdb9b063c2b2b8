import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

const dayMs = 86_400_000;

export function DayHeading({ time }: { time: string }) {
  const { t } = useTranslation('messaging');
  const day = dateTimeService.getCalendarDayKey(time);
  const is = (instant: number) => day === dateTimeService.getCalendarDayKey(new Date(instant));
  const label = () => {
    if (is(Date.now())) return t('redesign.dayToday');
    return is(Date.now() - dayMs) ? t('redesign.dayYesterday') : dateTimeService.formatEventDay(time);
  };
  return <h2 className="direct-day">{label()}</h2>;
}
