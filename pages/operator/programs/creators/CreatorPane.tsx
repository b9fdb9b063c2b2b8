import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { ReviewedApplication } from '#creator/programme/programRecords.ts';
import { publisherProgramService } from '#creator/programme/publisherProgramService.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { DeskPane } from '../../center/DeskPane.tsx';
import type { OperatorDeskProps } from '../../center/operatorDesks.ts';
import { ApplicantName } from '../deciding/ApplicantName.tsx';
import { type Decision, DecisionWriter } from '../deciding/DecisionWriter.tsx';
import { reviewStates } from './creatorReviews.ts';

interface CreatorPaneProps extends Pick<OperatorDeskProps, 'reportWork'> {
  application: ReviewedApplication;
  onDecided: () => void;
  onClose: () => void;
}

type Answer = 'rejected' | 'additional_information_required' | 'approved';

/** What somebody told of themselves, how far they reach, and the answer to it. */
export function CreatorPane({ application, reportWork, onDecided, onClose }: CreatorPaneProps) {
  const { t, locale } = useTranslation('programs');
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const { id, displayPublisherName: name, userId, companyName, shortBio, submittedAt, reason, notes } = application;
  const decisions: readonly Decision<Answer>[] = [
    { name: 'rejected', verb: t('verb.decline'), kind: 'quiet' },
    { name: 'additional_information_required', verb: t('verb.ask') },
    { name: 'approved', verb: t('verb.approve'), kind: 'primary', isPlain: true },
  ];
  const isOwn = useShell().userId === userId;
  const isWaiting = (reviewStates.waiting as readonly string[]).includes(application.status);
  return (
    <DeskPane
      title={name}
      onClose={onClose}
      foot={
        !isOwn &&
        (isWaiting ? (
          <DecisionWriter
            applicationId={id}
            applicant={name}
            decisions={decisions}
            reportWork={reportWork}
            onDecide={({ name: answer }, draft) =>
              publisherProgramService.reviewApplication(
                ...([id, answer, draft.reason.trim() || null, draft.note.trim() || null] as const),
              )
            }
            onDone={() => {
              pushToast(t('recorded'), 'success');
              onDecided();
            }}
          />
        ) : (
          userId &&
          application.status === 'approved' && (
            <DecisionWriter
              applicationId={id}
              applicant={name}
              decisions={[{ name: 'ban', verb: t('verb.liveBan') }]}
              reportWork={reportWork}
              onDecide={(_, draft) => publisherProgramService.setLiveBan(userId, draft.reason.trim())}
              onDone={() => {
                pushToast(t('recorded'), 'success');
                onDecided();
              }}
            />
          )
        ))
      }
    >
      {isWaiting && isOwn && <Notice>{t('programRefusal.OWN_APPLICATION')}</Notice>}
      <KeyValue
        rows={[
          ...(userId ? [{ label: t('field.account'), value: <ApplicantName userId={userId} /> }] : []),
          ...(companyName ? [{ label: t('field.organization'), value: companyName }] : []),
          { label: t('field.followers'), value: format(application.followers) },
          { label: t('field.members'), value: format(application.members) },
          ...(submittedAt
            ? [{ label: t('field.sent'), value: dateTimeService.formatCompactDateTime(submittedAt) }]
            : []),
        ]}
      />
      <section>
        <h3>{t('field.shows')}</h3>
        <p>{shortBio}</p>
      </section>
      {reason && (
        <section>
          <h3>{t('writer.reason')}</h3>
          <p>{reason}</p>
        </section>
      )}
      {notes && (
        <section>
          <h3>{t('writer.note')}</h3>
          <p>{notes}</p>
        </section>
      )}
    </DeskPane>
  );
}
