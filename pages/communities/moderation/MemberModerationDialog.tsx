import { useState } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { ModerationAction } from '../rules/roleHierarchy.ts';
import { longestReason, shortestReason } from './memberManagementService.ts';
import './MemberModerationDialog.css';

interface MemberModerationDialogProps {
  member: WorkspaceMember;
  action: ModerationAction;
  onClose(): void;
  /** Answers whether it was done; otherwise the dialog stays, with what was written. */
  onConfirm(reason: string, minutes?: number): Promise<boolean>;
}

/** Asks moderators why, and for how long, before they restrict somebody. */
export function MemberModerationDialog({ member, action, onClose, onConfirm }: MemberModerationDialogProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { t: tGifts } = useTranslation('gifts');
  const [reason, setReason] = useState('');
  const [minutes, setMinutes] = useState('60');
  const [isBusy, setBusy] = useState(false);
  const trimmed = reason.trim();
  const isTimeout = action === 'timeout';
  const verb = t(isTimeout ? 'moderation.modal.applyTimeout' : `moderation.modal.title.${action}`);

  async function submit() {
    setBusy(true);
    const isDone = await onConfirm(trimmed, isTimeout ? Number(minutes) : undefined);
    setBusy(false);
    if (isDone) onClose();
  }

  return (
    <Dialog
      open
      role="alertdialog"
      className="communities-restrict"
      kicker={t('moderation.modal.memberManagement')}
      title={t(`moderation.modal.title.${action}`)}
      description={t(`moderation.modal.description.${action}`)}
      onClose={onClose}
      actions={
        <>
          <Button onClick={onClose}>{tCommon('action.cancel')}</Button>
          <Button kind="danger" busy={isBusy} disabled={trimmed.length < shortestReason} onClick={() => void submit()}>
            {isBusy ? t('moderation.modal.applying') : verb}
          </Button>
        </>
      }
    >
      <ListRow
        start={<MemberAvatar member={member} size={36} imageAlt="" />}
        title={member.displayName}
        detail={`@${member.username}`}
      />
      {isTimeout && (
        <Field label={t('moderation.modal.duration')}>
          <Segmented
            fill
            label={t('moderation.modal.duration')}
            value={minutes}
            options={[
              { value: '15', label: t('moderation.modal.duration15') },
              { value: '60', label: t('privateInvite.oneHour') },
              { value: '1440', label: t('moderation.modal.duration1440') },
              { value: '10080', label: tGifts('publisher.period.7') },
            ]}
            onChange={setMinutes}
          />
        </Field>
      )}
      <Field label={tGifts('root.reason')} hint={t('moderation.modal.reasonLength', { count: trimmed.length })}>
        <TextArea
          data-dialog-initial-focus
          rows={3}
          maxLength={longestReason}
          placeholder={t('moderation.modal.reason')}
          value={reason}
          onChange={setReason}
        />
      </Field>
    </Dialog>
  );
}
