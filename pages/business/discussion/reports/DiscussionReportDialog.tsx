import type { ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { useFresh } from '../../contract/useFresh.ts';
import { ReportForm } from '../../reporting/ReportForm.tsx';
import type { DiscussionEntry } from '../entry.ts';
import { discussionReportService } from './discussionReportService.ts';
import './DiscussionReportDialog.css';

interface DiscussionReportProps extends DialogProps {
  /** As the list behind has it now: its author may write it anew meanwhile. */
  latest: ReadableStore<DiscussionEntry>;
  onOutdated(): void;
}

/** Tells the platform’s people what is wrong with what somebody has written below a product. */
export function DiscussionReportDialog({ latest, onOutdated, onClose }: DiscussionReportProps) {
  const entry = useStoreValue(latest);
  const { t } = useTranslation('discussion');
  const { t: tKeeping } = useTranslation('keeping');
  const context = useFresh(`${entry.id} ${entry.version}`, async () => {
    const answer = await discussionReportService.getContext(entry);
    if (!answer.ok && answer.error.code === 'VERSION_CONFLICT') onOutdated();
    return answer;
  });
  return (
    <ReportForm
      className="business-entry-report"
      title={t('report.title')}
      description={t('report.intro')}
      topic="reportRefusal"
      context={context}
      send={report => discussionReportService.submit(entry, report)}
      onClose={onClose}
    >
      <WhenLoaded
        loaded={context}
        awaited={t('report.checking')}
        skeleton={<Skeleton shape="row" rows={1} />}
        topic="reportRefusal"
        failure={tKeeping('report.unverified')}
        retryLabel={t('report.recheck')}
      >
        {({ data: { evidence, target } }) => (
          <figure aria-label={t('report.evidence')}>
            <figcaption>
              <Icon name="flag" size="sm" />
              {t(`report.kind.${target.entryKind}`)} · {t('report.version', { number: target.entryVersion })}
            </figcaption>
            <blockquote>{evidence.text}</blockquote>
          </figure>
        )}
      </WhenLoaded>
    </ReportForm>
  );
}
