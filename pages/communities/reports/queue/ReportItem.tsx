import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { openReportSource } from '../../opening/openReportSource.ts';
import { canDecide, noDetails, type ReportDecision, type SafetyReport } from '../safetyReport.ts';
import './ReportItem.css';

const tones = { open: 'ember', reviewed: 'info', dismissed: 'neutral', action_taken: 'success' } as const;

interface ReportItemProps {
  report: SafetyReport;
  isDecidable: boolean;
  onDecide(decision: ReportDecision): void;
  /** Told before what was reported is shown. */
  onLeave(): void;
}

/** Who is concerned and what they said come first, then why somebody minded. */
export function ReportItem({ report, isDecidable, onDecide, onLeave }: ReportItemProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { t: tEvents } = useTranslation('events');
  const shell = useShell();
  const { targetType, targetId, reason, status, createdAt, description, evidenceExcerpt } = report;
  const personId = targetType === 'user' ? targetId : report.authorId;
  const person = personId === undefined ? undefined : findPerson(shell, personId);
  const kind = tCommon(`reportForm.${targetType}`);
  const cause = [tCommon(`reportForm.${reason}`), person && targetType !== 'user' && kind].filter(Boolean).join(' · ');

  function openSource() {
    onLeave();
    void openReportSource(shell, report);
  }
  return (
    <li className="communities-report-item">
      <header>
        {person && <MemberAvatar member={person} size={28} imageAlt="" />}
        <strong>{person?.displayName ?? kind}</strong>
        <Tag tone={tones[status]}>{t(`moderation.status.${status}`)}</Tag>
        <time dateTime={createdAt}>{dateTimeService.formatCompactDateTime(createdAt)}</time>
      </header>
      {evidenceExcerpt && <blockquote dir="auto">{t('moderation.evidence', { evidence: evidenceExcerpt })}</blockquote>}
      <p>
        <Icon name="flag" size="sm" />
        <span>
          <strong>{cause}</strong> {description !== noDetails && <bdi>{description}</bdi>}
        </span>
      </p>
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
