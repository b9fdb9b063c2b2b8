import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { OperatorDeskProps } from '../center/operatorDesks.ts';
import { DecisionDesk } from '../deciding/DecisionDesk.tsx';
import { DecisionPane } from '../deciding/DecisionPane.tsx';
import { type Appeal, actionOf, listAppeals, nameAppeal } from './appeals.ts';
import { LaneStatus, type StatusWord } from './LaneStatus.tsx';
import { decisionsFor, type LaneRow } from './laneRecords.ts';
import { laneText } from './laneText.ts';
import { reviewLanes } from './reviewLanes.ts';
import { shadowModeration } from './shadowModeration.ts';

type Answer = 'under_review' | 'denied' | 'accepted' | 'dismissed' | 'confirmed';

function statusOf(appeal: Appeal): StatusWord {
  if (appeal.kind === 'action') return appeal.row.status;
  return appeal.observation.appealStatus === 'open' ? 'appealed' : 'unreviewed';
}

function answersTo(appeal: Appeal): readonly Answer[] {
  if (appeal.kind === 'action') return decisionsFor('appeals', appeal.row) as readonly Answer[];
  return appeal.observation.appealStatus === 'open' ? ['denied', 'accepted'] : ['dismissed', 'confirmed'];
}

function answer(appeal: Appeal, wanted: Answer, reason: string, requestId: string): Promise<ServiceResult> {
  if (wanted === 'dismissed' || wanted === 'confirmed') return shadowModeration.review(appeal.id, wanted, reason);
  if (appeal.kind === 'action') return reviewLanes.decide('appeals', appeal.row, wanted, reason, requestId);
  return shadowModeration.answerAppeal(appeal.id, wanted === 'accepted' ? 'accepted' : 'denied', reason);
}

/** Where people are heard who think that a decision about them was wrong. */
export function AppealsDesk(desk: OperatorDeskProps) {
  const { t } = laneText.useTexts();
  return (
    <DecisionDesk<Appeal>
      title="desk.appeals"
      load={listAppeals}
      checkAccess={desk.checkAccess}
      columns={[
        {
          key: 'objection',
          label: t('field.objection'),
          render: one => <bdi>{nameAppeal(one, t)}</bdi>,
        },
        { key: 'about', label: t('field.about'), priority: 2, render: one => t(`action.${actionOf(one)}`) },
        { key: 'status', label: t('field.status'), render: one => <LaneStatus status={statusOf(one)} /> },
        {
          key: 'since',
          label: t('field.updated'),
          align: 'end',
          priority: 3,
          render: ({ since }) => dateTimeService.formatCompactDateTime(since),
        },
      ]}
      renderPane={(appeal, pane) => (
        <DecisionPane<Answer>
          key={appeal.id}
          {...desk}
          {...pane}
          recordId={appeal.id}
          title={t(`action.${actionOf(appeal)}`)}
          decisions={answersTo(appeal).map(name => ({
            name,
            verb: t(`verb.${name}`),
            ...(['accepted', 'confirmed'].includes(name) && { kind: 'primary' }),
          }))}
          decide={(wanted, reason, requestId) => answer(appeal, wanted, reason, requestId)}
        >
          <KeyValue
            rows={[
              ...(appeal.kind === 'action' && appeal.row.community
                ? [{ label: t('name.communityQuarantine'), value: <bdi>{appeal.row.community}</bdi> }]
                : []),
              { label: t('field.status'), value: <LaneStatus status={statusOf(appeal)} /> },
              { label: t('field.updated'), value: dateTimeService.formatCompactDateTime(appeal.since) },
            ]}
          />
          {appeal.objection && (
            <section>
              <h3>{t('field.objection')}</h3>
              <p dir="auto">{appeal.objection}</p>
            </section>
          )}
          {appeal.kind === 'action' && <Decided row={appeal.row} />}
          {appeal.kind === 'text' && <WrittenText id={appeal.id} />}
        </DecisionPane>
      )}
    />
  );
}

/** What there was to object to. */
function Decided({ row: { reason, written } }: { row: LaneRow<'appeals'> }) {
  const { t } = laneText.useTexts();
  return (
    <>
      {reason && (
        <section>
          <h3>{t('field.reason')}</h3>
          <p dir="auto">{reason}</p>
        </section>
      )}
      {written && (
        <section>
          <h3>{t('field.written')}</h3>
          <p dir="auto">{written}</p>
        </section>
      )}
    </>
  );
}

function WrittenText({ id }: { id: string }) {
  const { t } = laneText.useTexts();
  const text = useLoaded(id, () => shadowModeration.readText(id));
  return (
    <section>
      <h3>{t('field.written')}</h3>
      <WhenLoaded loaded={text}>{written => <p dir="auto">{written ?? t('writtenElsewhere')}</p>}</WhenLoaded>
    </section>
  );
}
