import { useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import { nameFiles } from '#chat/text/nameFiles.ts';
import { cutText } from '#core/values/cutText.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import type { ReportTarget } from '../menus/menuServices.ts';
import { findLoneReader } from './dialog/findLoneReader.ts';
import { ReportReceived } from './dialog/ReportReceived.tsx';
import { ReportUnread } from './dialog/ReportUnread.tsx';
import { useMessageSource } from './dialog/useMessageSource.ts';
import { reportService } from './reportService.ts';
import { longestExcerpt, longestReportDescription, reportReasons, type SafetyReportReason } from './safetyReport.ts';
import './ReportModal.css';

/** Tells those who look after a place what is wrong with somebody or something there. */
export function ReportModal({ target, onClose }: DialogProps & { target: ReportTarget }) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { t: tMessaging } = useTranslation('messaging');
  const [reason, setReason] = useState<SafetyReportReason>('spam');
  const [description, setDescription] = useState(target.description ?? '');
  const [isReceived, setReceived] = useState(false);
  const source = useMessageSource(target);
  const shell = useShell();
  // Nobody's form is to go while they write in it.
  const [loneReader] = useState(() => findLoneReader(shell, target));
  const isMessage = target.targetType === 'message' || target.targetType === 'direct_message';
  const isPrivate = target.conversationId !== undefined;
  const title = t('reportForm.target', { target: t(`reportForm.${target.targetType}`) });
  if (loneReader) return <ReportUnread title={title} name={loneReader.displayName} onClose={onClose} />;
  if (isReceived) return <ReportReceived isPrivate={isPrivate} onClose={onClose} />;
  return (
    <FormDialog
      size="l"
      className="communities-report"
      topic="safetyReportRefusal"
      failure={t('refusal.REPORT_FAILED')}
      kicker={t('reportForm.badge')}
      title={title}
      description={isMessage ? source : target.label}
      verb={t('reportForm.submit')}
      busyVerb={t('reportForm.submitting')}
      onSubmit={() => reportService.submitReport({ ...target, reason, description })}
      onDone={() => setReceived(true)}
      onClose={onClose}
    >
      {isMessage && target.label && (
        <blockquote aria-label={t('reportForm.selectedMessage')}>
          <EmojiText text={cutText(nameFiles(tMessaging, target.label), longestExcerpt)} />
        </blockquote>
      )}
      <div>
        <h3>{t('reportForm.question')}</h3>
        <ChoiceCards
          label={t('reportForm.reason')}
          value={reason}
          options={reportReasons.map(one => ({
            value: one,
            label: t(`reportForm.${one}`),
            hint: t(`reportForm.${one}Hint`),
          }))}
          onChange={setReason}
        />
      </div>
      <Field
        label={`${t('reportForm.details')} (${tCommon('onboarding.optional')})`}
        hint={`${writeUsed(description.length, longestReportDescription, locale)} · ${t('reportForm.goodFaith')} ${t('reportForm.abuseHint')}`}
      >
        <TextArea
          rows={4}
          maxLength={longestReportDescription}
          placeholder={t('reportForm.detailsHint')}
          value={description}
          onChange={setDescription}
        />
      </Field>
      <p>{t(isPrivate ? 'reportForm.private' : 'reportForm.queueScope')}</p>
      <PersonalDataNotice context="report" />
    </FormDialog>
  );
}
