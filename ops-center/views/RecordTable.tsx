import { DataTable } from '#ui/data/DataTable.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { RecordDetail } from '../dialogs/RecordDetail.tsx';
import { writeDay } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { StatusTag } from '../frame/StatusTag.tsx';
import type { PlanRecord } from '../plan/records.ts';
import { displaySeedRecord } from '../plan/seeds.ts';
import type { Stage } from '../plan/vocabulary.ts';

/** Records of the plan, each of which opens. */
export function RecordTable({ records }: { records: readonly PlanRecord[] }) {
  const { t, locale, show } = usePlanning();
  if (!records.length) return <EmptyRoom scene="telescope" title={t('noMatchingPlan')} />;
  return (
    <DataTable<PlanRecord>
      label={t('records')}
      rows={records.map(record => displaySeedRecord(record, t))}
      onOpen={({ id }) => show(<RecordDetail id={id} />)}
      columns={[
        { key: 'title', label: t('title'), render: ({ title }) => title },
        { key: 'stage', label: t('stage'), priority: 3, render: ({ stage }) => t(`stage.${stage}`) },
        { key: 'owner', label: t('owner'), priority: 3, render: ({ owner }) => owner },
        { key: 'status', label: t('status'), render: ({ status }) => <StatusTag status={status} /> },
        {
          key: 'dueDate',
          label: t('dueDate'),
          align: 'end',
          priority: 2,
          render: ({ dueDate }) => writeDay(dueDate, locale),
        },
      ]}
    />
  );
}

/** What a view shows of the way through a program. */
export function RecordsOfStages({ stages }: { stages: readonly Stage[] }) {
  const { plan } = usePlanning();
  return <RecordTable records={plan.records.filter(({ stage }) => stages.includes(stage))} />;
}
