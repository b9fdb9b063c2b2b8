import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { openReportSource } from '../../opening/openReportSource.ts';
import { canDecide, type ReportDecision, type SafetyReport } from '../safetyReport.ts';
import './ReportItem.css';

const tones = { open: 'ember', reviewed: 'info', dismissed: 'neutral', action_taken: 'success' } as const;

interface ReportItemProps {
  report: SafetyReport;
  isDecidable: boolean;
  onDecide(decision: ReportDecision): void;
  /** Told before what was reported is shown. */
  onLeave(): void;
}

export function ReportItem({ report, isDecidable, onDecide, onLeave }: ReportItemProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { t: tEvents } = useTranslation('events');
  const shell = useShell();
  const { targetType, targetId, reason, status, createdAt, description, evidenceExcerpt } = report;
  const personId = targetType === 'user' ? targetId : report.authorId;
  const person = personId === undefined ? undefined : findPerson(shell, personId);
  const isAboutPerson = person && targetType === 'user';
  const heading = [
    person?.displayName,
    !isAboutPerson && tCommon(`reportForm.${targetType}`),
    tCommon(`reportForm.${reason}`),
  ];

  function openSource() {
    onLeave();
    void openReportSource(shell, report);
  }
  return (
    <li className="communities-report-item">
      <header>
        <strong>{heading.filter(Boolean).join(' · ')}</strong>
        <Tag tone={tones[status]}>{t(`moderation.status.${status}`)}</Tag>
        <time dateTime={createdAt}>{dateTimeService.formatCompactDateTime(createdAt)}</time>
      </header>
      <p>{description}</p>
      {evidenceExcerpt && <p>{t('moderation.evidence', { evidence: evidenceExcerpt })}</p>}
      <footer>
        <Button size="s" icon="arrowSquareOut" onClick={openSource}>
          {tEvents('detail.openSource')}
        </Button>
        {(['reviewed', 'dismissed', 'action_taken'] as const).map(decision => (
          <Button
            key={decision}
            size="s"
            disabled={!isDecidable || !canDecide(status, decision)}
            onClick={() => onDecide(decision)}
          >
            {decision === 'dismissed' ? tCommon('action.dismiss') : t(`moderation.status.${decision}`)}
          </Button>
        ))}
      </footer>
    </li>
  );
}
