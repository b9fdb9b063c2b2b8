/*
 * Shows one record of the plan for reading, with a button that puts RecordForm in its place. It is
 * given an id and not a record, so each render reads what the plan holds now. Texts pass through
 * displaySeedRecord first, and Facts marks the empty ones as not added.
 */
import { Button } from '#ui/controls/Button.tsx';
import { nameProgram, writeDay } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { StatusTag } from '../frame/StatusTag.tsx';
import { displaySeedRecord } from '../plan/seeds.ts';
import { Facts } from './Facts.tsx';
import { PlanDialog } from './PlanDialog.tsx';
import { RecordForm } from './RecordForm.tsx';

/** All that a record says. */
export function RecordDetail({ id }: { id: string }) {
  const { t, locale, plan, show } = usePlanning();
  const record = plan.records.find(one => one.id === id);
  // An id that the plan doesn't hold draws nothing.
  if (!record) return null;
  // This copy is for reading only. The edit button hands on the stored record, because RecordForm
  // words it for itself and needs the stored texts to compare with. An empty aiNote gets its own
  // text, so Facts never sees that row as missing.
  const read = displaySeedRecord(record, t);
  return (
    <PlanDialog
      title={read.title}
      size="l"
      actions={
        <Button kind="primary" icon="edit" onClick={() => show(<RecordForm record={record} />)}>
          {t('editPlan')}
        </Button>
      }
    >
      <p className="planning-scope">
        <StatusTag status={record.status} /> {t('recordMeta', { id })}
      </p>
      <Facts
        rows={[
          { label: t('program'), value: nameProgram(read.program, t) },
          { label: t('stage'), value: t(`stage.${read.stage}`) },
          { label: t('owner'), value: read.owner },
          { label: t('missingData'), value: read.missing },
          { label: t('unverifiedMetric'), value: read.unverifiedMetrics },
          { label: t('decision'), value: read.decision },
          { label: t('nextStep'), value: read.nextStep, isWide: true },
          { label: t('evidence'), value: read.evidence },
          { label: t('manualReview'), value: read.aiNote || t('aiInactive') },
          { label: t('note'), value: read.notes },
          { label: t('dueDate'), value: writeDay(read.dueDate, locale) },
        ]}
      />
      <p className="planning-scope">{t('recordScope')}</p>
    </PlanDialog>
  );
}
