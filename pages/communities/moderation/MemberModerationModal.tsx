import { useState } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { ModerationAction } from '../rules/roleHierarchy.ts';
import { longestReason, shortestReason } from './memberManagementService.ts';
import './MemberModerationModal.css';

interface MemberModerationModalProps {
  member: WorkspaceMember;
  action: ModerationAction;
  /** What the field for the reason begins with. */
  reason?: string | undefined;
  /** Whoever wants to join has to ask. */
  isByRequest: boolean;
  onClose(): void;
  onConfirm(reason: string, minutes?: number): Promise<ServiceResult | undefined>;
}

/** Asks moderators why, and for how long, before they restrict somebody. */
export function MemberModerationModal({
  member,
  action,
  reason: firstReason = '',
  isByRequest,
  onClose,
  onConfirm,
}: MemberModerationModalProps) {
  const { t } = useTranslation('community');
  const { t: tGifts } = useTranslation('gifts');
  const [reason, setReason] = useState(firstReason.slice(0, longestReason));
  const [minutes, setMinutes] = useState('60');
  const trimmed = reason.trim();
  const isTimeout = action === 'timeout';
  return (
    <FormDialog
      role="alertdialog"
      topic="memberModeration"
      failure={t('refusal.MEMBER_MODERATION_FAILED')}
      className="communities-restrict"
      kicker={t('moderation.modal.memberManagement')}
      title={t(`moderation.modal.title.${action}`)}
      description={t(`moderation.modal.description.${action === 'kick' && isByRequest ? 'kickAsking' : action}`)}
      kind="danger"
      verb={t(isTimeout ? 'moderation.modal.applyTimeout' : `moderation.modal.title.${action}`)}
      busyVerb={t('moderation.modal.applying')}
      isComplete={trimmed.length >= shortestReason}
      onSubmit={() => onConfirm(trimmed, isTimeout ? Number(minutes) : undefined)}
      onClose={onClose}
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
      <Field
        required
        label={tGifts('root.reason')}
        hint={[
          t('moderation.modal.reasonTold'),
          t('moderation.reasonRequired'),
          t('moderation.modal.reasonLength', { count: trimmed.length }),
        ].join(' · ')}
      >
        <TextArea
          data-dialog-initial-focus
          rows={4}
          maxLength={longestReason}
          placeholder={t('moderation.modal.reason')}
          value={reason}
          onChange={setReason}
        />
      </Field>
    </FormDialog>
  );
}
