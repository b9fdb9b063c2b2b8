import { useEffect, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendService } from '#people/relations/friendService.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { beginWriting } from '#shell/navigation/navigationServices.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { UserAvatar } from '#ui/people/UserAvatar.tsx';
import { createGroup, longestGroupName, mostPeople } from '../../groups/changeGroup.ts';
import { GroupMemberPicker } from '../../groups/GroupMemberPicker.tsx';
import { GroupPhotoButtons } from './GroupPhotoButtons.tsx';
import './GroupCreateDialog.css';

/** Begins a conversation with several friends. */
export function GroupCreateDialog({ onClose }: DialogProps) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { use } = shell;
  const friends = useShellValue(
    ({ use }) => use(friendService),
    state => state.friends,
  );
  const [name, setName] = useState('');
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const invitees = friends.map(({ userId }) => userId).filter(id => chosen.includes(id));
  const [photo, setPhoto] = useState<File>();
  const address = useMemo(() => photo && URL.createObjectURL(photo), [photo]);
  useEffect(() => () => URL.revokeObjectURL(address ?? ''), [address]);
  const [hasBegun, setBegun] = useState(false);
  // Whoever has begun a group greets the others there.
  useEffect(() => {
    if (hasBegun) return () => use(beginWriting)();
  }, [hasBegun, use]);
  function finish() {
    // Before it goes, the dialog has to know that the focus doesn't return.
    flushSync(() => setBegun(true));
    onClose();
  }
  return (
    <FormDialog
      title={t('group.create')}
      description={t('group.createHint')}
      verb={t('group.create')}
      isComplete={name.trim() !== '' && invitees.length > 0}
      onSubmit={() => createGroup(shell, { name: name.trim(), invitees, photo })}
      onClose={onClose}
      onDone={finish}
      returnsFocus={!hasBegun}
    >
      <div className="direct-new-group">
        <UserAvatar displayName={name || '#'} pictures={[address]} size={56} alt="" />
        <GroupPhotoButtons hasPhoto={photo !== undefined} onChange={next => setPhoto(next ?? undefined)} />
      </div>
      <Field label={t('group.name')} required>
        <TextInput data-dialog-initial-focus maxLength={longestGroupName} value={name} onChange={setName} />
      </Field>
      <GroupMemberPicker friends={friends} chosen={chosen} most={mostPeople - 1} onChange={setChosen} />
    </FormDialog>
  );
}
