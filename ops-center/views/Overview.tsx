import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { RecordDetail } from '../dialogs/RecordDetail.tsx';
import { writeMoney } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { sumBudget } from '../plan/money.ts';
import { displaySeedRecord } from '../plan/seeds.ts';
import { pending, type Status, stages } from '../plan/vocabulary.ts';

const mostDecisions = 5;

/** Where a plan stands: what waits for somebody, and how much there is at each stage. */
export function Overview() {
  const { t, locale, plan, go, show } = usePlanning();
  const withStatus = (status: Status) => plan.records.filter(record => record.status === status);
  const waiting = withStatus(pending);
  return (
    <>
      <Stats
        rows={[
          { label: t('records'), value: writeNumber(plan.records.length, locale) },
          { label: t('status.pending'), value: writeNumber(waiting.length, locale) },
          { label: t('status.blocked'), value: writeNumber(withStatus('BLOCKED').length, locale) },
          { label: t('remaining'), value: writeMoney(sumBudget(plan.budgetDrafts).remaining, locale) },
        ]}
      />
      {waiting.length > 0 && (
        <section>
          <GroupHeading count={waiting.length}>{t('pendingDecisions')}</GroupHeading>
          {waiting.slice(0, mostDecisions).map(record => {
            const { id, title, owner, stage } = displaySeedRecord(record, t);
            return (
              <ListRow
                key={id}
                title={title}
                detail={t(`stage.${stage}`)}
                end={owner}
                onClick={() => show(<RecordDetail id={id} />)}
              />
            );
          })}
        </section>
      )}
      <section>
        <GroupHeading>{t('pipeline')}</GroupHeading>
        <ol className="planning-stages">
          {stages.map(stage => (
            <li key={stage}>
              <button type="button" className="planning-tile" onClick={() => go('operations', { stage })}>
                <strong>{writeNumber(plan.records.filter(record => record.stage === stage).length, locale)}</strong>
                {t(`stage.${stage}`)}
              </button>
            </li>
          ))}
        </ol>
      </section>
    </>
  );
}
