import { Button } from '#ui/controls/Button.tsx';
import { DayForm } from '../dialogs/DayForm.tsx';
import { PeriodForm } from '../dialogs/PeriodForm.tsx';
import { formatNames, writeNearDay } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { StatusTag } from '../frame/StatusTag.tsx';
import { displaySeedRecord } from '../plan/seeds.ts';

export function BeginPeriod() {
  const { t, show } = usePlanning();
  return (
    <Button icon="calendar" onClick={() => show(<PeriodForm />)}>
      {t('newPeriod')}
    </Button>
  );
}

/** What might be published on each day of two weeks. */
export function ContentCalendar() {
  const { t, locale, plan, show } = usePlanning();
  return (
    <ol className="planning-days">
      {plan.experiment.map(day => {
        const { id, date, title, format, status } = displaySeedRecord(day, t);
        return (
          <li key={id}>
            <button type="button" className="planning-tile" onClick={() => show(<DayForm day={day} />)}>
              <small>
                <time dateTime={date}>{writeNearDay(date, locale)}</time>
                {t(`format.${formatNames[format]}`)}
              </small>
              <strong>{title}</strong>
              <StatusTag status={status} size="s" />
            </button>
          </li>
        );
      })}
    </ol>
  );
}
