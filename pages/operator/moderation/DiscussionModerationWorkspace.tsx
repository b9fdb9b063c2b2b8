import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { sending } from '../center/sending.ts';
import { CaseDesk } from '../reports/CaseDesk.tsx';
import { DecidingCasePane } from '../reports/DecidingCasePane.tsx';
import { discussionModerationService } from './discussionModerationService.ts';
import { ReportedText } from './ReportedText.tsx';
import { sendEntryDecision, toEntryWish } from './sendEntryDecision.ts';

/** Questions and comments about products that people have reported. */
export function DiscussionModerationWorkspace() {
  const { t, locale } = useTranslation('reportDesks');
  return (
    <CaseDesk
      desk="discussionModeration"
      everyStatus={t('filter.allDiscussions')}
      subject={{
        label: t('text.reported'),
        render: ({ text, target }) => <bdi>{text ?? t(`kind.${target.entryKind}`)}</bdi>,
      }}
      productOf={({ target }) => target.productId}
      list={discussionModerationService.getQueue}
      renderPane={(reported, pane) => (
        <DecidingCasePane
          key={reported.reportId}
          {...pane}
          desk="discussionModeration"
          title={t(`kind.${reported.target.entryKind}`)}
          heading={t('text.review')}
          closeLabel={t('close.discussionModeration')}
          note={t('note.discussionModeration')}
          footHint={joinLabel(t('decide.caseStatus'), t('decide.staysVisible'), locale)}
          read={pages => discussionModerationService.getContext(reported, pages)}
          subjectOf={({ evidence }) => evidence.text}
          stateOf={({ currentEntry, case: { status } }) =>
            joinLabel(t('decide.version'), `${currentEntry.version} · ${t(`status.${status}`)}`, locale)
          }
          reported={reported}
          productId={reported.target.productId}
          decide={(...wish) => sending(sendEntryDecision, toEntryWish(...wish))}
          hintAt={(_, decision) =>
            t(decision === 'hide' || decision === 'restore' ? 'decide.onlyHide' : 'decide.keepsVisibility')
          }
        >
          {(seen, choose) => <ReportedText seen={seen} onChoose={choose} />}
        </DecidingCasePane>
      )}
    />
  );
}
