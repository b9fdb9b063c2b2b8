/*
 * Edits a record, or begins one if none is given; both take the same path. The fields open with
 * the worded copy of the record, and submit brings the typed values back to stored ones, checks
 * them and puts the result into the list. Whether it replaces or appends depends on the id being
 * in the plan at that moment, not on how the form was opened.
 */
import { usePlanning } from '../frame/planningContext.ts';
import { changes } from '../plan/changes.ts';
import { MAX_RECORDS } from '../plan/planFile.ts';
import { type PlanRecord, priorities, validateRecord } from '../plan/records.ts';
import { displaySeedRecord, preserveUneditedText } from '../plan/seeds.ts';
import { createId } from '../plan/textRules.ts';
import { unassigned } from '../plan/vocabulary.ts';
import { programOptions, stageOptions, statusOptions } from './options.ts';
import { PlanForm } from './PlanForm.tsx';
import { explainFaults, useSavePlan } from './useSavePlan.ts';

/**
 * Without a record this runs again on each render and makes a new id. The fields don't suffer,
 * since PlanForm keeps its first values, and submit uses the id of its own render. The empty
 * updatedAt is filled on submit.
 */
const begin = (): PlanRecord => ({
  id: createId('OPS'),
  program: 'all',
  stage: 'application',
  status: 'REVIEW',
  priority: 'normal',
  title: '',
  owner: unassigned,
  nextStep: '',
  missing: '',
  unverifiedMetrics: '',
  decision: '',
  evidence: '',
  aiNote: '',
  notes: '',
  dueDate: '',
  updatedAt: '',
});

/** Writes a record, or begins one. */
export function RecordForm({ record = begin() }: { record?: PlanRecord }) {
  const { t, plan } = usePlanning();
  const save = useSavePlan();
  // The fields named here are short texts, choices or the day; what remains in texts feeds the
  // long ones below.
  const { title, program, stage, status, owner, dueDate, priority, ...texts } = displaySeedRecord(record, t);
  // The const assertion keeps kind as the literal 'long', which PlanForm's field type asks for.
  const long = (label: string, value: string, limit: number) => ({ label, value, limit, kind: 'long' }) as const;
  return (
    <PlanForm
      title={t('operationPlan')}
      fields={{
        title: { label: t('title'), value: title, limit: 180 },
        program: { label: t('program'), value: program, options: programOptions(t) },
        stage: { label: t('stage'), value: stage, options: stageOptions(t) },
        status: { label: t('status'), value: status, options: statusOptions(t) },
        owner: { label: t('owner'), value: owner, limit: 120 },
        dueDate: { label: t('dueDate'), value: dueDate, kind: 'date' },
        priority: {
          label: t('priority'),
          value: priority,
          options: priorities.map(value => ({ value, label: t(value) })),
        },
        nextStep: long(t('nextStep'), texts.nextStep, 1000),
        missing: long(t('missingData'), texts.missing, 3000),
        unverifiedMetrics: long(t('unverifiedMetric'), texts.unverifiedMetrics, 3000),
        decision: long(t('decision'), texts.decision, 3000),
        evidence: long(t('passEvidence'), texts.evidence, 5000),
        aiNote: long(t('manualReviewInput'), texts.aiNote, 6000),
        notes: long(t('note'), texts.notes, 6000),
      }}
      onSubmit={typed => {
        const { id } = record;
        // Looks for the record as it is now, since it may have changed while the form was open. A
        // new record isn't found, and neither is one that has left the plan meanwhile; both are
        // appended.
        const latest = plan.records.find(one => one.id === id);
        // Gets the record as it was opened and the newest one, so that fields nobody edited
        // needn't fall back to older values.
        const kept = preserveUneditedText(typed, { ...record }, t, { ...(latest ?? record) });
        // The form has no field for id or updatedAt, so they are added here, before the check that
        // needs a full record.
        const checked = validateRecord({ ...kept, id, updatedAt: new Date().toISOString() });
        if (!checked.ok) return explainFaults(checked, t);
        // Only appending is limited: in a plan with MAX_RECORDS records, the existing ones can
        // still be edited.
        if (!latest && plan.records.length >= MAX_RECORDS) return t('fault.records');
        // A replaced record keeps its place in the list, and a new one goes to the end.
        const records = latest
          ? plan.records.map(one => (one === latest ? checked.data : one))
          : [...plan.records, checked.data];
        return save({ records }, changes.named(typed.title));
      }}
    />
  );
}
