import { useEffect, useState } from 'react';
import { useFresh } from '#business/contract/useFresh.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { type Column, DataTable } from '#ui/data/DataTable.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { DeskPage } from '../center/DeskPage.tsx';
import type { OperatorDeskProps } from '../center/operatorDesks.ts';
import { PresentationPane } from './PresentationPane.tsx';
import { presentationReviews, type WaitingPresentation } from './presentationReviews.ts';

interface Row extends WaitingPresentation {
  readonly id: string;
}

/** How businesses would like to present themselves, for those who look at it first. */
export function PresentationDesk(desk: OperatorDeskProps) {
  const { t } = useTranslation('productReview');
  const [opened, setOpened] = useState<WaitingPresentation>();
  const list = useFresh('', () => presentationReviews.list());
  const { checkAccess } = desk;
  const isRefused = 'error' in list && list.error?.status === 403;
  useEffect(() => {
    if (isRefused) checkAccess();
  }, [isRefused, checkAccess]);

  const columns: readonly Column<Row>[] = [
    {
      ...{ key: 'business', label: t('field.business') },
      render: ({ organizationLabel }) => <bdi>{organizationLabel}</bdi>,
    },
    { ...{ key: 'revision', label: t('field.revision'), align: 'end', priority: 3 }, render: ({ version }) => version },
    {
      ...{ key: 'submitted', label: t('field.submitted'), align: 'end' },
      render: ({ submittedAt }) => dateTimeService.formatCompactDateTime(submittedAt),
    },
  ];
  const table = { label: t('desk.profiles'), columns, selectedId: opened?.revisionId, onOpen: setOpened };
  return (
    <>
      <DeskPage onRefresh={list.reload}>
        <ScrollArea>
          <WhenLoaded
            loaded={list}
            skeleton={<DataTable<Row> {...table} rows={[]} state="loading" />}
            topic="profileReviewRefusal"
          >
            {({ data: { items } }) =>
              items.length ? (
                <DataTable<Row> {...table} rows={items.map(one => ({ ...one, id: one.revisionId }))} />
              ) : (
                <EmptyRoom scene="shelf" title={t('noneWaiting')} />
              )
            }
          </WhenLoaded>
        </ScrollArea>
      </DeskPage>
      {opened && (
        <PresentationPane
          key={opened.revisionId}
          {...desk}
          waiting={opened}
          onDecided={() => {
            setOpened(undefined);
            list.reload();
          }}
          onClose={() => setOpened(undefined)}
        />
      )}
    </>
  );
}
