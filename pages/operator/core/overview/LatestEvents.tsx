/*
 * Shows the latest audit entries on the overview, with a button that leads to the full desk.
 * Permission is checked before the inner component is mounted, so nobody without it causes a
 * request. The rows come from the same service call as the first page of the audit desk.
 */
import { useFresh } from '#business/contract/useFresh.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { OverviewPartProps } from '../../center/overviewParts.ts';
import { StatusTag } from '../parts/StatusTag.tsx';
import { rootOperationsReadService } from '../rootOperationsReadService.ts';
import { writeOperation } from '../writeOperation.ts';
import { writeWord } from '../writeWord.ts';

/**
 * Has to match the namespace and key under which the desk is registered, as it serves both the
 * permission check and the button.
 */
const desk = 'core/auditLogs';
/**
 * The service asks for 25 entries at a time; the rest of them are not shown here.
 */
const most = 5;

export const LatestEvents = (props: OverviewPartProps) => (props.mayOpen(desk) ? <Events {...props} /> : null);

/** What operators did last. */
function Events({ openDesk, turn }: OverviewPartProps) {
  const { t, locale } = useTranslation('operations');
  // Null asks for the first page, which holds the newest entries.
  const loaded = useFresh('audit', () => rootOperationsReadService.listQueue('audit', null));
  useReloadAfter(turn, loaded.reload);
  // A failed read leaves the section out, without a notice.
  if (loaded.state !== 'there') return null;
  return (
    <section aria-label={t('desk.auditLogs')}>
      <GroupHeading
        action={
          <Button kind="quiet" size="s" onClick={() => openDesk(desk)}>
            {t('openQueue')}
          </Button>
        }
      >
        {t('desk.auditLogs')}
      </GroupHeading>
      {!loaded.data.data.items.length && <p className="operator-overview-none">{t('none')}</p>}
      {loaded.data.data.items.slice(0, most).map(({ id, label, detail, status, createdAt }) => (
        <ListRow
          key={id}
          title={writeOperation(label, locale)}
          detail={writeWord(detail, locale)}
          mark={status !== 'success' && <StatusTag status={status} />}
          end={dateTimeService.formatListTime(createdAt)}
        />
      ))}
    </section>
  );
}
