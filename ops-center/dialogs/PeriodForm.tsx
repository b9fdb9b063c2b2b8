/*
 * Replaces the whole experiment calendar with a default one that begins on the chosen day. The
 * field starts with the first day of the current calendar, or empty if there is none.
 */
import { usePlanning } from '../frame/planningContext.ts';
import { defaultExperiment } from '../plan/calendar.ts';
import { changes } from '../plan/changes.ts';
import { PlanForm } from './PlanForm.tsx';
import { useSavePlan } from './useSavePlan.ts';

/** Begins the calendar anew on another day. */
export function PeriodForm() {
  const { t, plan } = usePlanning();
  const save = useSavePlan();
  return (
    <PlanForm
      title={t('experimentPeriod')}
      fields={{ start: { label: t('startDate'), value: plan.experiment[0]?.date ?? '', kind: 'date' } }}
      hint={t('experimentReplace')}
      onSubmit={({ start }) => {
        // A start that yields no calendar is answered with a message, and the old calendar stays.
        const experiment = defaultExperiment(start);
        return experiment ? save({ experiment }, changes.ofKind('dates')) : t('invalidStartDate');
      }}
    />
  );
}
