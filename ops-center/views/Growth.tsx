import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { GrowthStageDialog } from '../dialogs/GrowthStageDialog.tsx';
import { ObservationDetail } from '../dialogs/ObservationDetail.tsx';
import { ObservationForm } from '../dialogs/ObservationForm.tsx';
import { valueKindNames, writeDay } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { StatusTag } from '../frame/StatusTag.tsx';
import { growthStages } from '../plan/vocabulary.ts';

export function AddObservation() {
  const { t, show } = usePlanning();
  return (
    <Button kind="primary" icon="plus" onClick={() => show(<ObservationForm />)}>
      {t('addMeasurement')}
    </Button>
  );
}

/** How strangers become members, with the numbers that somebody has noted. */
export function Growth() {
  const { t, locale, plan, show } = usePlanning();
  const period = (start: string, end: string) => `${writeDay(start, locale)} – ${writeDay(end, locale)}`;
  return (
    <>
      <ol className="planning-funnel">
        {growthStages.map(stage => {
          const latest = plan.observations.findLast(one => one.stage === stage);
          return (
            <li key={stage}>
              <button type="button" className="planning-step" onClick={() => show(<GrowthStageDialog stage={stage} />)}>
                <span>{t(`growth.${stage}`)}</span>
                {latest ? <strong>{writeNumber(latest.value, locale)}</strong> : <small>{t('notAdded')}</small>}
              </button>
            </li>
          );
        })}
      </ol>
      {plan.observations.length > 0 && (
        <section>
          <GroupHeading count={plan.observations.length}>{t('view.health')}</GroupHeading>
          {plan.observations.toReversed().map(observation => {
            const { id, stage, value, kind, source, periodStart, periodEnd, status } = observation;
            return (
              <ListRow
                key={id}
                title={`${t(`growth.${stage}`)} · ${writeNumber(value, locale)}`}
                detail={`${t(valueKindNames[kind])} · ${source} · ${period(periodStart, periodEnd)}`}
                end={<StatusTag status={status} />}
                onClick={() => show(<ObservationDetail observation={observation} />)}
              />
            );
          })}
        </section>
      )}
    </>
  );
}
