import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { sending } from '../center/sending.ts';
import { CaseDesk } from '../reports/CaseDesk.tsx';
import { CasePane } from '../reports/CasePane.tsx';
import { discussionModerationService } from './discussionModerationService.ts';
import { ReportedText } from './ReportedText.tsx';
import { sendEntryDecision, toEntryWish } from './sendEntryDecision.ts';

/** Questions and comments about products that people have reported. */
export function DiscussionModerationWorkspace() {
  const { t } = useTranslation('reportDesks');
  return (
    <CaseDesk
      label={t('desk.discussionModeration')}
      subject={{
        label: t('text.reported'),
        render: ({ text, target }) => <bdi>{text ?? t(`kind.${target.entryKind}`)}</bdi>,
      }}
      productOf={({ target }) => target.productId}
      list={discussionModerationService.getQueue}
      renderPane={(reported, pane) => (
        <CasePane
          key={reported.reportId}
          {...pane}
          title={t(`kind.${reported.target.entryKind}`)}
          subject={reported.text ?? t(`kind.${reported.target.entryKind}`)}
          reported={reported}
          productId={reported.target.productId}
          read={pages => discussionModerationService.open(reported, pages)}
          decide={(...wish) => sending(sendEntryDecision, toEntryWish(...wish))}
          hintAt={({ allowedEntryActions, allowedCaseStatuses }, decision) => {
            if (decision === 'hide' && allowedCaseStatuses.length) return t('decide.staysOpen');
            if (decision === 'triaged' || decision === 'dismissed') return t(`hint.${decision}`);
            return decision === 'resolved' && allowedEntryActions.includes('hide')
              ? t('decide.staysVisible')
              : undefined;
          }}
        >
          {(seen, choose) => <ReportedText seen={seen} onChoose={choose} />}
        </CasePane>
      )}
    />
  );
}
