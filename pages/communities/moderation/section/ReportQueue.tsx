import { useCallback, useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard, ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { openReportSource } from '../../opening/openReportSource.ts';
import { canDecide, type ReportDecision, reportService, type SafetyReport } from '../../reports/reportService.ts';
import { longestReason, shortestReason } from '../memberManagementService.ts';
import { useModerated } from './useModerated.ts';

const tones = { open: 'ember', reviewed: 'info', dismissed: 'neutral', action_taken: 'success' } as const;

interface ReportQueueProps {
  communityId: string;
  /** Told before what was reported is shown. */
  onLeave(): void;
}

export function ReportQueue({ communityId, onLeave }: ReportQueueProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { t: tEvents } = useTranslation('events');
  const shell = useShell();
  const load = useCallback(() => reportService.listCommunityReports(communityId), [communityId]);
  const { data: reports, failure, reload } = useModerated(load);
  const [reason, setReason] = useState('');
  const [isBusy, setBusy] = useState(false);
  const isExplained = reason.trim().length >= shortestReason;

  async function decide({ id }: SafetyReport, decision: ReportDecision) {
    setBusy(true);
    const answer = await reportService.updateReportStatus(id, decision, reason);
    setBusy(false);
    if (!answer.ok) {
      pushFailure(answer.error);
      return;
    }
    setReason('');
    reload();
    pushToast(t('moderation.statusChanged', { status: t(`moderation.status.${decision}`) }), 'success');
  }

  function openSource(report: SafetyReport) {
    onLeave();
    void openReportSource(shell, report);
  }
  const nameTarget = ({ targetType, targetId }: SafetyReport) =>
    (targetType === 'user' && findPerson(shell, targetId)?.displayName) || tCommon(`reportForm.${targetType}`);

  return (
    <section>
      <h3>{t('moderation.reportQueue')}</h3>
      {!reports && (failure ? <ErrorRetryCard onRetry={reload} /> : <Skeleton rows={3} />)}
      {reports?.length === 0 && (
        <ErrorStateCard
          state="empty"
          icon="shieldCheck"
          title={t('moderation.emptyReports')}
          description={t('moderation.emptyReportsHint')}
        />
      )}
      {reports && reports.length > 0 && (
        <>
          <p>{t('moderation.reviewHint')}</p>
          <Field label={t('moderation.reviewReason')} hint={t('moderation.reasonRequired')}>
            <TextInput value={reason} maxLength={longestReason} onChange={setReason} />
          </Field>
          <ul>
            {reports.map(report => (
              <li key={report.id}>
                <header>
                  <strong>
                    {nameTarget(report)} · {tCommon(`reportForm.${report.reason}`)}
                  </strong>
                  <Tag tone={tones[report.status]}>{t(`moderation.status.${report.status}`)}</Tag>
                  <time dateTime={report.createdAt}>{dateTimeService.formatCompactDateTime(report.createdAt)}</time>
                </header>
                <p>{report.description}</p>
                {report.evidenceExcerpt && <p>{t('moderation.evidence', { evidence: report.evidenceExcerpt })}</p>}
                <footer>
                  <Button size="s" icon="arrowSquareOut" onClick={() => openSource(report)}>
                    {tEvents('detail.openSource')}
                  </Button>
                  {(['reviewed', 'dismissed', 'action_taken'] as const).map(decision => (
                    <Button
                      key={decision}
                      size="s"
                      disabled={isBusy || !isExplained || !canDecide(report.status, decision)}
                      onClick={() => void decide(report, decision)}
                    >
                      {decision === 'dismissed' ? tCommon('action.dismiss') : t(`moderation.status.${decision}`)}
                    </Button>
                  ))}
                </footer>
              </li>
            ))}
          </ul>
        </>
      )}
    </section>
  );
}
