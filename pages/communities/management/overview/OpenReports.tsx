import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Count } from '#ui/controls/Count.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { reportService } from '../../reports/reportService.ts';

interface OpenReportsProps {
  communityId: string;
  onOpen(): void;
}

/** Leads those who decide to what members have reported. Nothing is there while nothing waits. */
export function OpenReports({ communityId, onOpen }: OpenReportsProps) {
  const { t } = useTranslation('community');
  const reports = useLoaded(communityId, () => reportService.listCommunityReports(communityId));
  const { reload } = reports;
  useEffect(() => reportService.subscribe(communityId, reload), [communityId, reload]);
  const open = reports.state === 'there' ? reports.data.filter(({ status }) => status === 'open') : [];
  if (!open.length) return null;
  return (
    <ListRow
      className="communities-open-reports"
      start={<Icon name="flag" size={22} filled />}
      title={t('insights.openReports')}
      mark={<Count value={open.length} />}
      detail={open[0]?.description}
      end={<Icon name="chevronRight" />}
      onClick={onOpen}
    />
  );
}
