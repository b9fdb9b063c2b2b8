import { nameFiles } from '#chat/text/nameFiles.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { toStranger } from '#people/records/toStranger.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';
import { findDetails } from '../../reports/safetyReport.ts';
import type { Waiting } from '../useWaiting.ts';
import './WaitingList.css';

interface WaitingListProps extends Waiting {
  onOpenReports(): void;
  onOpenRequests(): void;
}

/** Leads to what somebody has to decide. Nothing is there while nothing waits. */
export function WaitingList({ reports, requests, onOpenReports, onOpenRequests }: WaitingListProps) {
  const { t } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  if (!reports.length && !requests.length) return null;
  const [report] = reports;
  return (
    <section className="communities-waiting">
      <GroupHeading count={reports.length + requests.length}>{t('waiting.title')}</GroupHeading>
      <div>
        {report && (
          <ListRow
            start={<Icon name="flag" size={20} filled />}
            title={t('waiting.reports', { count: reports.length })}
            detail={nameFiles(
              tMessaging,
              report.evidenceExcerpt ?? findDetails(report) ?? t(`reportForm.${report.reason}`),
            )}
            end={<Icon name="chevronRight" />}
            onClick={onOpenReports}
          />
        )}
        {requests.length > 0 && (
          <ListRow
            start={<Icon name="userPlus" size={20} filled />}
            title={t('waiting.requests', { count: requests.length })}
            detail={requests.map(({ displayName }) => displayName).join(', ')}
            end={
              <>
                <AvatarStack members={requests.map(request => toStranger(request.userId, request))} max={3} size={26} />
                <Icon name="chevronRight" />
              </>
            }
            onClick={onOpenRequests}
          />
        )}
      </div>
    </section>
  );
}
