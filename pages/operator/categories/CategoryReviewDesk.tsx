/*
 * Lists the category revisions that wait for a decision and opens the chosen one in a pane beside
 * the list. The queue comes from the service, while the opened row is local state that also marks
 * the selection in the table. A decision in the pane closes it and loads the queue again. The desk
 * props are passed on to the pane, which reports its unsaved work and checks access through them.
 */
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
import { CategoryReviewPane } from './CategoryReviewPane.tsx';
import { categoryReviewService, type WaitingCategories } from './categoryReviewService.ts';

interface Row extends WaitingCategories {
  /**
   * Holds the revisionId, which is also what selectedId is compared with.
   */
  readonly id: string;
}

/** How businesses want to sort their products, for those who look at it first. */
export function CategoryReviewDesk(desk: OperatorDeskProps) {
  const { t } = useTranslation('categories');
  const { t: tReview } = useTranslation('productReview');
  // Undefined while no pane is open. The pane is keyed by revisionId, so choosing another row
  // mounts a new one, and a reason typed for the former revision does not carry over.
  const [opened, setOpened] = useState<WaitingCategories>();
  const queue = useFresh('categories', categoryReviewService.list);
  const { checkAccess } = desk;
  // A 403 is about the rights of the operator and not about this one request, hence the call to
  // checkAccess below. Other errors are left to WhenLoaded.
  const isRefused = 'error' in queue && queue.error?.status === 403;
  // Depends on the boolean and not on the queue, so that a render with the same refusal does not
  // ask again.
  useEffect(() => {
    if (isRefused) checkAccess();
  }, [isRefused, checkAccess]);

  const columns: readonly Column<Row>[] = [
    {
      ...{ key: 'business', label: tReview('field.business') },
      // The bdi element keeps a name in a right-to-left script from reordering the text around it.
      render: ({ businessDisplayName }) => <bdi>{businessDisplayName}</bdi>,
    },
    {
      ...{ key: 'revision', label: tReview('field.revision'), align: 'end', priority: 3 },
      render: ({ version }) => version,
    },
    {
      ...{ key: 'submitted', label: tReview('field.submitted'), align: 'end' },
      render: ({ submittedAt }) => dateTimeService.formatCompactDateTime(submittedAt),
    },
  ];
  // Shared by the loading skeleton and the filled table, so that the columns stay the same when
  // the rows arrive.
  const table = { label: t('desk'), columns, selectedId: opened?.revisionId, onOpen: setOpened };
  return (
    <>
      <DeskPage onRefresh={queue.reload}>
        <ScrollArea>
          <WhenLoaded
            loaded={queue}
            skeleton={<DataTable<Row> {...table} rows={[]} state="loading" />}
            topic="productReviewRefusal"
          >
            {({ data: { items } }) =>
              items.length ? (
                <DataTable<Row> {...table} rows={items.map(one => ({ ...one, id: one.revisionId }))} />
              ) : (
                <EmptyRoom scene="shelf" title={tReview('noneWaiting')} />
              )
            }
          </WhenLoaded>
        </ScrollArea>
      </DeskPage>
      {opened && (
        <CategoryReviewPane
          key={opened.revisionId}
          {...desk}
          waiting={opened}
          onDecided={() => {
            setOpened(undefined);
            // The list still holds the revision that was just decided until it is read again.
            queue.reload();
          }}
          onClose={() => setOpened(undefined)}
        />
      )}
    </>
  );
}
