import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { ReviewedApplication } from '#creator/programme/programRecords.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { DeskPage } from '../../center/DeskPage.tsx';
import { useAccessCheck } from '../../center/useAccessCheck.ts';
import { useDeskState } from '../../center/useDeskState.ts';
import { useWantedRecord } from '../../center/useWantedRecord.ts';
import { CreatorPane } from './CreatorPane.tsx';
import {
  type CreatorReviewState,
  creatorReviewStates,
  findCreatorReview,
  listCreatorReviews,
} from './creatorReviews.ts';
import '../ProgramDesk.css';

const pause = 30_000;

interface Looking {
  readonly state: CreatorReviewState;
  readonly opened: ReviewedApplication | undefined;
}

/** Who would like to go live for everybody, for those who decide. */
export function CreatorDesk() {
  const { t } = useTranslation('programs');
  const { t: tProgram } = useTranslation('publisher');
  const [{ state, opened }, change] = useDeskState<Looking>({ state: 'waiting', opened: undefined });
  const list = useLoaded(state, () => listCreatorReviews(state));
  useLookRegularly(list.reload, pause);
  useAccessCheck(list);
  useWantedRecord(
    list.data,
    ({ id }) => id,
    wanted => change({ opened: wanted }),
  );
  const listed = list.state === 'there' ? list.data.find(({ id }) => id === opened?.id) : undefined;
  // A colleague has decided meanwhile, or the applicant has answered.
  const hasMoved = opened && list.state === 'there' && !listed;
  const moved = useLoaded(hasMoved ? opened.id : undefined, () => findCreatorReview(opened!.id));
  const shown = listed ?? ((moved.state === 'there' && moved.data) || opened);

  return (
    <>
      <DeskPage className="operator-programs" onRefresh={list.reload}>
        <Segmented
          label={t('filter.label')}
          value={state}
          options={creatorReviewStates.map(value => ({ value, label: t(`filter.${value}`) }))}
          onChange={next => change({ state: next, opened: undefined })}
        />
        <ScrollArea>
          <WhenLoaded
            loaded={list}
            skeleton={<Skeleton shape="line" rows={8} />}
            empty={<EmptyRoom scene="shelf" title={t(state === 'waiting' ? 'noneWaiting' : 'none')} />}
          >
            {applications => (
              <DataTable<ReviewedApplication>
                label={t('desk.creatorApplications')}
                selectedId={opened?.id}
                onOpen={wanted => change({ opened: wanted })}
                rows={applications}
                columns={[
                  {
                    key: 'name',
                    label: t('field.applicant'),
                    render: ({ displayPublisherName }) => displayPublisherName,
                  },
                  {
                    key: 'kind',
                    label: t('field.appliesAs'),
                    priority: 2,
                    render: ({ applicationType }) =>
                      tProgram(applicationType === 'publisher' ? 'apply.typePublisher' : 'apply.typeCreator'),
                  },
                  {
                    key: 'sent',
                    label: t('field.sent'),
                    align: 'end',
                    render: ({ submittedAt }) => submittedAt && dateTimeService.formatCompactDateTime(submittedAt),
                  },
                ]}
              />
            )}
          </WhenLoaded>
        </ScrollArea>
      </DeskPage>
      {shown && (
        <CreatorPane
          key={shown.id}
          application={shown}
          onRefused={list.reload}
          onClose={() => change({ opened: undefined })}
          onDecided={() => {
            change({ opened: undefined });
            list.reload();
          }}
        />
      )}
    </>
  );
}
