import { isOneOf } from '#contract/exchanges/reader.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { stageOptions } from '../dialogs/options.ts';
import { RecordForm } from '../dialogs/RecordForm.tsx';
import { findRecords } from '../frame/findRecords.ts';
import { statusNames } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { STATUS_VALUES, stages } from '../plan/vocabulary.ts';
import { RecordTable } from './RecordTable.tsx';

export function AddRecord() {
  const { t, show } = usePlanning();
  return (
    <Button kind="primary" icon="plus" onClick={() => show(<RecordForm />)}>
      {t('newRecord')}
    </Button>
  );
}

/** All records, narrowed by their state, their stage and the search. */
export function Operations() {
  const { t, plan, query, filter, go } = usePlanning();
  const { stage, status } = filter;
  const atStage = findRecords(plan.records, query, t).filter(one => !stage || one.stage === stage);
  return (
    <>
      <div className="planning-filters">
        <Chip pressed={!status} onClick={() => go('operations', { stage })}>
          {t('allStatuses')} {atStage.length}
        </Chip>
        {STATUS_VALUES.map(one => (
          <Chip key={one} pressed={status === one} onClick={() => go('operations', { stage, status: one })}>
            {t(`status.${statusNames[one]}`)} {atStage.filter(record => record.status === one).length}
          </Chip>
        ))}
        <Select
          aria-label={t('stage')}
          options={[{ value: 'all', label: t('allStages') }, ...stageOptions(t)]}
          value={stage ?? 'all'}
          onChange={next => go('operations', { status, stage: isOneOf(...stages)(next) ? next : undefined })}
        />
      </div>
      {stage && <p className="planning-about">{t(`stageAbout.${stage}`)}</p>}
      <RecordTable records={atStage.filter(record => !status || record.status === status)} />
    </>
  );
}
