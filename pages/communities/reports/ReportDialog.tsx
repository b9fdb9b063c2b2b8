import { useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { ReportTarget } from '../menus/menuServices.ts';
import { longestDescription, type ReportReason, reportReasons, reportService } from './reportService.ts';
import './ReportDialog.css';

/** The button that sent the report is gone. */
const takeFocus = (button: HTMLElement | null) => button?.focus();

/** Tells the moderators of a community what is wrong with somebody or something there. */
export function ReportDialog({ target, onClose }: DialogProps & { target: ReportTarget }) {
  const { t } = useTranslation('common');
  const describeFailure = useCoreSocialError();
  const [reason, setReason] = useState<ReportReason>('spam');
  const [description, setDescription] = useState('');
  const [phase, setPhase] = useState<'writing' | 'sending' | 'received'>('writing');
  const [failure, setFailure] = useState<string>();
  const isSending = phase === 'sending';
  const frame = {
    open: true,
    className: 'communities-report',
    kicker: t('reportForm.badge'),
    dismissable: !isSending,
    onClose,
  };

  async function submit() {
    setPhase('sending');
    setFailure(undefined);
    const { communityId, targetType, targetId } = target;
    const answer = await reportService.submitReport({ communityId, targetType, targetId, reason, description });
    if (!answer.ok) setFailure(describeFailure(answer.error));
    setPhase(answer.ok ? 'received' : 'writing');
  }

  if (phase === 'received') {
    const done = (
      <Button ref={takeFocus} kind="primary" onClick={onClose}>
        {t('action.done')}
      </Button>
    );
    return (
      <Dialog
        {...frame}
        title={t('reportForm.received')}
        description={t('reportForm.moderatorReceived')}
        actions={done}
      >
        <p>{t('reportForm.moderatorScope')}</p>
        <Notice tone="warning" icon="warning">
          {t('reportForm.emergency')}
        </Notice>
      </Dialog>
    );
  }
  return (
    <Dialog
      {...frame}
      size="l"
      title={t('reportForm.target', { target: t(`reportForm.${target.targetType}`) })}
      description={target.targetType === 'message' ? undefined : target.label}
      actions={
        <>
          <Button disabled={isSending} onClick={onClose}>
            {t('action.cancel')}
          </Button>
          <Button kind="primary" busy={isSending} onClick={() => void submit()}>
            {t(isSending ? 'reportForm.submitting' : 'reportForm.submit')}
          </Button>
        </>
      }
    >
      {target.targetType === 'message' && target.label && (
        <blockquote>
          <EmojiText text={target.label} />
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
        label={`${t('reportForm.details')} (${t('onboarding.optional')})`}
        hint={`${t('reportForm.goodFaith')} ${t('reportForm.abuseHint')}`}
      >
        <TextArea
          rows={3}
          maxLength={longestDescription}
          placeholder={t('reportForm.detailsHint')}
          value={description}
          onChange={setDescription}
        />
      </Field>
      {failure && (
        <Notice tone="danger" icon="warning">
          {failure}
        </Notice>
      )}
      <PersonalDataNotice context="report" />
    </Dialog>
  );
}
