/*
 * Collects one number with its source and period and appends it to the plan's observations. On
 * submit the typed strings are turned into stored values, checked as one observation, and only
 * then counted against the limit. Each refusal is returned as a text, which PlanForm shows while
 * it keeps what was typed.
 */
import { parseNumber } from '#i18n/translation/parseNumber.ts';
import { valueKindNames } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { changes } from '../plan/changes.ts';
import { evaluateObservation, mostObservations } from '../plan/observations.ts';
import { preserveUneditedText } from '../plan/seeds.ts';
import { createId } from '../plan/textRules.ts';
import { growthStages, unassigned, valueKinds } from '../plan/vocabulary.ts';
import { statusOptions } from './options.ts';
import { PlanForm } from './PlanForm.tsx';
import { explainFaults, useSavePlan } from './useSavePlan.ts';

/** Notes a number that somebody has read elsewhere. */
export function ObservationForm() {
  const { t, locale, plan } = usePlanning();
  const save = useSavePlan();
  return (
    <PlanForm
      title={t('aggregateReview')}
      fields={{
        stage: {
          label: t('stage'),
          value: growthStages[0],
          options: growthStages.map(value => ({ value, label: t(`growth.${value}`) })),
        },
        value: { label: t('numberValue'), value: '', limit: 20 },
        kind: {
          label: t('valueType'),
          value: 'reported',
          options: valueKinds.map(value => ({ value, label: t(valueKindNames[value]) })),
        },
        source: { label: t('evidenceSource'), value: '', limit: 180, isWide: true },
        periodStart: { label: t('periodStart'), value: '', kind: 'date' },
        periodEnd: { label: t('periodEnd'), value: '', kind: 'date' },
        owner: { label: t('reviewer'), value: t('unassigned'), limit: 120 },
        status: { label: t('status'), value: 'REVIEW', options: statusOptions(t) },
        evidence: { label: t('observationEvidence'), value: '', kind: 'long', limit: 3000 },
      }}
      onSubmit={typed => {
        // A blank number gets its own message here, before parseNumber has to make anything of it.
        if (!typed.value.trim()) return t('measurementRequired');
        // The field opens with the translated word for nobody, while the plan stores the constant
        // unassigned. The constant is passed as the unedited value, so that the word of one
        // language needn't end up in the plan.
        const { owner } = preserveUneditedText({ owner: typed.owner }, { owner: unassigned }, t);
        // The reader types in the manner of their language, where a comma and a point can swap
        // roles, so the locale is needed.
        const value = parseNumber(typed.value, locale);
        // The spread comes first, so that the prepared owner and number replace the typed strings
        // of the same names.
        const checked = evaluateObservation({ ...typed, owner, value, id: createId('OBS'), scope: 'aggregate' });
        if (!checked.ok) return explainFaults(checked, t);
        // A list that already has mostObservations entries takes no more; with one fewer, this
        // entry just fills it.
        if (plan.observations.length >= mostObservations) return t('fault.observationLimit');
        return save({ observations: [...plan.observations, checked.data] }, changes.ofKind('observation'));
      }}
    />
  );
}
