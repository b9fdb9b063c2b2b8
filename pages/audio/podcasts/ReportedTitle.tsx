import type { SafetyReport } from '#communities/reports/safetyReport.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useReportedEpisode } from './parts/useReportedEpisode.ts';

/** Names the episode that somebody has reported. */
export function ReportedTitle({ report }: { report: SafetyReport }) {
  const { t } = useTranslation('community');
  return <bdi>{useReportedEpisode(report)?.title ?? t(`reportForm.${report.targetType}`)}</bdi>;
}
