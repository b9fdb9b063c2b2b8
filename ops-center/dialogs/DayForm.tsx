/*
 * Edits the texts and choices of one calendar day. The form opens with the day as
 * displaySeedRecord words it for the reader, and on submit the typed values are laid over the
 * newest stored day. The whole calendar is then checked and saved, as a day has no storage of its
 * own.
 */
import { formatNames, writeDay } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { type ExperimentDay, validateExperiment } from '../plan/calendar.ts';
import { changes } from '../plan/changes.ts';
import { displaySeedRecord, preserveUneditedText } from '../plan/seeds.ts';
import { formats } from '../plan/vocabulary.ts';
import { statusOptions } from './options.ts';
import { PlanForm } from './PlanForm.tsx';
import { explainFaults, useSavePlan } from './useSavePlan.ts';

/** Writes what is planned for one day of the calendar. */
export function DayForm({ day }: { day: ExperimentDay }) {
  const { t, locale, plan } = usePlanning();
  const save = useSavePlan();
  // These are texts for reading and may differ from the stored ones, so submit compares against
  // day and not against them.
  const { date, title, format, owner, status, hypothesis, nextStep, evidence } = displaySeedRecord(day, t);
  return (
    <PlanForm
      title={t('experimentTitle', { date: writeDay(date, locale) })}
      fields={{
        title: { label: t('contentTitle'), value: title, limit: 180 },
        format: {
          label: t('format'),
          value: format,
          options: formats.map(value => ({ value, label: t(`format.${formatNames[value]}`) })),
        },
        owner: { label: t('owner'), value: owner, limit: 120 },
        status: { label: t('status'), value: status, options: statusOptions(t) },
        hypothesis: { label: t('hypothesis'), value: hypothesis, kind: 'long', limit: 2000 },
        nextStep: { label: t('nextStep'), value: nextStep, kind: 'long', limit: 1000 },
        evidence: { label: t('reviewEvidence'), value: evidence, kind: 'long', limit: 5000 },
      }}
      onSubmit={typed => {
        // The plan may have changed while the form was open, so the day is looked up again by its
        // id.
        const latest = plan.experiment.find(({ id }) => id === day.id) ?? day;
        // Latest is spread first, so what the form doesn't offer, such as id and date, stays as it
        // is stored.
        const edited = { ...latest, ...preserveUneditedText(typed, { ...day }, t, { ...latest }) };
        const checked = validateExperiment(plan.experiment.map(one => (one === latest ? edited : one)));
        if (!checked.ok) return explainFaults(checked, t);
        return save({ experiment: checked.data }, changes.named(typed.title));
      }}
    />
  );
}
