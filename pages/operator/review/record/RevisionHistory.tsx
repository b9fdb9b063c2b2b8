import { useState } from 'react';
import { readPages } from '#business/contract/readPages.ts';
import { useFresh } from '#business/contract/useFresh.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { productMediaReviewService } from '../productMediaReviewService.ts';
import type { ProductRevision } from '../reviewRecords.ts';
import { StateTag } from './StateTag.tsx';

interface RevisionHistoryProps {
  revision: ProductRevision;
  onOpen: (revision: ProductRevision) => void;
}

/** What else a business has handed in of the same product. */
export function RevisionHistory({ revision, onOpen }: RevisionHistoryProps) {
  const { t } = useTranslation('productReview');
  const [pages, setPages] = useState(1);
  const { productId } = revision;
  const history = useFresh(productId, () =>
    readPages(pages, before => productMediaReviewService.listRevisionIndex(productId, before)),
  );
  useReloadAfter(pages, history.reload);
  return (
    <WhenLoaded loaded={history} awaited={t('loading.history')} topic="historyRefusal" retryLabel={t('reloadHistory')}>
      {fresh => {
        const all = fresh?.data.pages.flatMap(({ items }) => items) ?? [];
        const others = all.filter(one => one.revisionId !== revision.revisionId);
        if (!others.length) return null;
        return (
          <section>
            <GroupHeading>{t('history')}</GroupHeading>
            {others.map(one => (
              <ListRow
                key={one.revisionId}
                title={t('revision', { number: one.revisionNumber })}
                detail={dateTimeService.formatCompactDateTime(one.submittedAt)}
                end={<StateTag state={one.state} />}
                aria-label={t('openRevision', { name: one.label, number: one.revisionNumber })}
                onClick={() => onOpen(one)}
              />
            ))}
            {fresh?.data.hasMore && <Button onClick={() => setPages(pages + 1)}>{t('earlier')}</Button>}
          </section>
        );
      }}
    </WhenLoaded>
  );
}
