import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendService } from '#people/relations/friendService.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { addMembers, mostPeople } from '../../groups/changeGroup.ts';
import { GroupMemberPicker } from '../../groups/GroupMemberPicker.tsx';
import type { GroupThread } from '../../records/groupConversation.ts';

/** Brings more friends into a group. */
export function AddMembersDialog({ group, onClose }: DialogProps & { group: GroupThread }) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const friends = useShellValue(
    ({ use }) => use(friendService),
    state => state.friends,
  );
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const members = group.members.map(({ id }) => id);
  const added = friends.map(({ userId }) => userId).filter(id => chosen.includes(id));
  return (
    <FormDialog
      title={t('group.add')}
      description={t('group.addHint')}
      verb={t('group.add')}
      isComplete={added.length > 0}
      onSubmit={() => addMembers(shell, group.id, added)}
      onClose={onClose}
    >
      <GroupMemberPicker
        friends={friends.filter(({ userId }) => !members.includes(userId))}
        chosen={chosen}
        present={members}
        most={mostPeople - members.length}
        onChange={setChosen}
      />
    </FormDialog>
  );
}
