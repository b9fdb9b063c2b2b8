import type { UiLanguageCode } from '#contract/languages.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { sending } from '../../center/sending.ts';
import { writeWord } from '../../core/writeWord.ts';
import { DecisionDesk } from '../../deciding/DecisionDesk.tsx';
import { DecisionPane } from '../../deciding/DecisionPane.tsx';
import { allowedReviewQueueDecisions, type LaneRow } from '../laneRecords.ts';
import { LaneStatus, type StatusWord } from '../parts/LaneStatus.tsx';
import { reviewLaneTexts } from '../parts/reviewLaneTexts.ts';
import { type Appeal, type Appeals, actionOf, listAppeals, nameAppeal } from './appeals.ts';
import { type Answer, sendAppealAnswer, toWish } from './sendAppealAnswer.ts';
import { type Observation, shadowModeration } from './shadowModeration.ts';

function statusOf(appeal: Appeal): StatusWord {
  if (appeal.kind === 'action') return appeal.row.status;
  return appeal.observation.appealStatus === 'open' ? 'appealed' : 'unreviewed';
}

function answersTo(appeal: Appeal): readonly Answer[] {
  if (appeal.kind === 'action') return allowedReviewQueueDecisions('appeals', appeal.row) as readonly Answer[];
  const { appealStatus, flags } = appeal.observation;
  if (appealStatus === 'open') return ['denied', 'accepted'];
  return flags.length ? ['dismissed', 'confirmed'] : [];
}

/** Where people are heard who think that a decision about them was wrong. */
export function AppealsDesk() {
  const { t, locale } = reviewLaneTexts.useTexts();
  return (
    <DecisionDesk<Appeal, Appeals>
      title="desk.appeals"
      load={listAppeals}
      missing={({ missing }) => missing && t(missing)}
      columns={[
        {
          key: 'objection',
          label: t('field.objection'),
          render: one => <bdi>{nameAppeal(one, t)}</bdi>,
        },
        { key: 'about', label: t('field.about'), priority: 2, render: one => t(`action.${actionOf(one)}`) },
        {
          key: 'score',
          label: t('field.score'),
          align: 'end',
          priority: 3,
          render: one => one.kind === 'text' && writeScore(one.observation, locale),
        },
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
          {...pane}
          recordId={appeal.id}
          title={t(`action.${actionOf(appeal)}`)}
          version={`${appeal.since} ${statusOf(appeal)}`}
          decisions={answersTo(appeal).map(name => ({
            name,
            verb: t(`verb.${name}`),
            hint: t(name === 'under_review' ? 'hint.started' : `hint.${name}`),
            ...(['accepted', 'confirmed'].includes(name) && { kind: 'primary' }),
          }))}
          decide={(answer, reason, requestId) => sending(sendAppealAnswer, toWish(appeal, answer, reason, requestId))}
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
          {appeal.kind === 'text' && <WrittenText {...appeal.observation} />}
        </DecisionPane>
      )}
    />
  );
}

/** What there was to object to. */
function Decided({ row: { reason, written } }: { row: LaneRow<'appeals'> }) {
  const { t } = reviewLaneTexts.useTexts();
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

/** How sure the machine was of what it noticed most. */
const writeScore = ({ flags }: Pick<Observation, 'flags'>, locale: UiLanguageCode) =>
  flags.length > 0 && writePercent(Math.max(...flags), locale, 1);

function WrittenText({ id, surface, resourceId, flags }: Observation) {
  const { t, locale } = reviewLaneTexts.useTexts();
  const score = writeScore({ flags }, locale);
  const text = useLoaded(id, () => shadowModeration.readText(id));
  return (
    <section>
      <h3>{t('field.written')}</h3>
      <WhenLoaded loaded={text}>{written => <p dir="auto">{written ?? t('writtenElsewhere')}</p>}</WhenLoaded>
      <KeyValue
        rows={[
          { label: t('field.surface'), value: writeWord(surface, locale) },
          ...(resourceId ? [{ label: t('field.resource'), value: <bdi>{resourceId}</bdi> }] : []),
          ...(score ? [{ label: t('field.score'), value: score }] : []),
        ]}
      />
    </section>
  );
}
