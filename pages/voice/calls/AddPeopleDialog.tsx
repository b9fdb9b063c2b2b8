import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { mostPeople } from '#direct/groups/changeGroup.ts';
import { FriendPicker } from '#direct/groups/FriendPicker.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendService } from '#people/relations/friendService.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { addPeople } from './addPeople.ts';
import { ownCall } from './ownCall.ts';

/** Brings friends into a call between two. */
export function AddPeopleDialog({ onClose }: DialogProps) {
  const { t } = useTranslation('voice');
  const shell = useShell();
  const friends = useShellValue(
    ({ use }) => use(friendService),
    state => state.friends,
  );
  const [chosen, setChosen] = useState<readonly string[]>([]);
  // The call may end while the person still chooses.
  const [other] = useState(useStoreValue(shell.use(ownCall))?.other);
  // Whoever is no friend any more can't come either.
  const added = friends.filter(({ userId }) => chosen.includes(userId));
  const isFriend = friends.some(({ userId }) => userId === other?.userId);
  return (
    <FormDialog
      title={t('call.add')}
      description={isFriend ? t('call.addHint') : t('call.friendFirst', { name: other?.displayName ?? '' })}
      verb={t('call.add')}
      isComplete={added.length > 0}
      onSubmit={() => addPeople(shell, added)}
      onClose={onClose}
    >
      {isFriend && (
        <FriendPicker
          friends={friends.filter(({ userId }) => userId !== other?.userId)}
          chosen={chosen}
          most={mostPeople - 2}
          onChange={setChosen}
        />
      )}
    </FormDialog>
  );
}
