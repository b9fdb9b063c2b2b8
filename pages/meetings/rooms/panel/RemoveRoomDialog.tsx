import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { CommunityMeetingRoom } from '../meetingRoom.ts';
import { type ActiveSessionPolicy, meetingRoomAdminService } from '../meetingRoomAdminService.ts';

interface RemoveRoomDialogProps {
  room: CommunityMeetingRoom;
  /** Where a meeting that is going on can move to. */
  others: readonly CommunityMeetingRoom[];
  onClose(): void;
  onRemoved(): void;
}

export function RemoveRoomDialog({ room, others, onClose, onRemoved }: RemoveRoomDialogProps) {
  const { t } = useTranslation('community');
  const [confirmation, setConfirmation] = useState('');
  const [policy, setPolicy] = useState<ActiveSessionPolicy>('deny');
  const [replacementId, setReplacementId] = useState<string | null>(null);
  const policies: { value: ActiveSessionPolicy; label: string; disabled?: boolean }[] = [
    { value: 'deny', label: t('rooms.block') },
    { value: 'end', label: t('rooms.end') },
    { value: 'transfer', label: t('rooms.transfer'), disabled: !others.length },
  ];
  return (
    <FormDialog
      title={t('rooms.remove', { name: room.title })}
      description={t('rooms.removeHint')}
      role="alertdialog"
      // Where it moves to may be busy, too: that is said in other words.
      topic={policy === 'deny' ? 'roomRemovalRefusal' : undefined}
      verb={t('rooms.confirmRemove')}
      kind="danger"
      isComplete={confirmation.trim() === room.title.trim() && (policy !== 'transfer' || replacementId !== null)}
      onSubmit={() => meetingRoomAdminService.archive(room, { confirmation, policy, replacementId })}
      onDone={onRemoved}
      onClose={onClose}
    >
      <Field label={t('rooms.confirmName')}>
        <TextInput data-dialog-initial-focus placeholder={room.title} value={confirmation} onChange={setConfirmation} />
      </Field>
      <Field label={t('rooms.activePolicy')}>
        <Select options={policies} value={policy} onChange={setPolicy} />
      </Field>
      {policy === 'transfer' && (
        <Field label={t('rooms.replacement')}>
          <Select
            options={others.map(({ id, title }) => ({ value: id, label: title }))}
            placeholder={t('rooms.chooseReplacement')}
            value={replacementId}
            onChange={setReplacementId}
          />
        </Field>
      )}
    </FormDialog>
  );
}
