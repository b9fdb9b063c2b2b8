import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { ModeratedEntry, OpenEntry, VisibilityDecision } from './discussionModerationService.ts';
import { ReportedVersion } from './ReportedVersion.tsx';

interface ReportedTextProps {
  seen: OpenEntry;
  /** Not while another decision is unclear. */
  onChoose: ((decision: VisibilityDecision) => void) | undefined;
}

/** What somebody has written, as it was reported and as it is now, and whether others see it. */
export function ReportedText({ seen, onChoose }: ReportedTextProps) {
  const { t } = useTranslation('reportDesks');
  const { evidence, currentEntry, allowedEntryActions } = seen;
  const { text } = currentEntry;
  const visibility = visibilityOf(currentEntry);
  return (
    <section className="operator-reported-text">
      <h3>{t('text.reported')}</h3>
      <ReportedVersion
        text={evidence.text}
        version={seen.case.target.entryVersion}
        writtenAt={evidence.versionCreatedAt ?? undefined}
        actingAs={evidence.actingAs ?? undefined}
      />
      <h3>{t('text.current')}</h3>
      {text === null ? <p>{t('text.deleted')}</p> : <ReportedVersion text={text} version={currentEntry.version} />}
      <h3>{t('visibility.label')}</h3>
      {allowedEntryActions.length > 0 && <small>{t('decide.staysOpen')}</small>}
      {visibility === 'hidden' && isBelowHidden(currentEntry) && <p>{t('text.parentHidden')}</p>}
      <p>
        <Tag size="m" tone={visibility === 'hidden' ? 'warning' : 'neutral'}>
          {t(`visibility.${visibility}`)}
        </Tag>
        {allowedEntryActions.map(action => (
          <Button
            key={action}
            size="s"
            icon={action === 'hide' ? 'eyeOff' : 'eye'}
            disabled={!onChoose}
            onClick={() => onChoose?.(action)}
          >
            {t(`verb.${action}`)}
          </Button>
        ))}
      </p>
    </section>
  );
}

const isBelowHidden = ({ parentId, rootClosure }: ModeratedEntry) => parentId !== null && rootClosure !== 'none';

function visibilityOf(entry: ModeratedEntry) {
  if (entry.baseState === 'author_deleted') return 'deleted';
  if (entry.effectiveState === 'team_hidden') return 'hidden';
  return isBelowHidden(entry) ? 'parentHidden' : 'visible';
}
