import { useEffect, useRef, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { mostPeople } from '#direct/groups/changeGroup.ts';
import { GroupMemberPicker } from '#direct/groups/GroupMemberPicker.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendService } from '#people/relations/friendService.ts';
import { relationTo } from '#people/relations/relation.ts';
import { usePersonActions } from '#people/search/usePersonActions.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import type { DirectCallRecord } from '../directCallRecord.ts';
import { directCalls } from '../directCalls.ts';
import { addPeople } from './addPeople.ts';
import { callGuests } from './callGuests.ts';

/** Brings friends into a call between two. Whoever isn't one yet is asked, and the call goes on once they accept. */
export function AddPeopleDialog({ onClose }: DialogProps) {
  const { t } = useTranslation('voice');
  const shell = useShell();
  const { use, userId: ownId } = shell;
  const { onAddFriend } = usePersonActions();
  const friends = useShellValue(
    shell => shell.use(friendService),
    state => state.friends,
  );
  const requests = useShellValue(
    shell => shell.use(friendService),
    state => state.requests,
  );
  // The call may end while the person still chooses.
  const [call] = useState(use(directCalls).getSnapshot().active);
  const other = call?.participants.find(({ userId }) => userId !== ownId);
  const guests = useStoreValue(use(callGuests));
  const chosen = guests.callId === call?.id ? guests.chosen : [];
  const isFriend = (id: string | undefined) => friends.some(({ userId }) => userId === id);
  // Whoever is no friend any more can't come either.
  const added = friends.filter(({ userId }) => chosen.includes(userId));
  const isReady = isFriend(other?.userId) && added.length > 0;
  const awaited = requests
    .filter(({ userId, direction }) => direction === 'outgoing' && [other?.userId, ...chosen].includes(userId))
    .map(({ userId }) => userId);
  const verb = useRef<HTMLButtonElement>(null);
  const lastAwaited = useRef(awaited);
  useEffect(() => {
    const { current: before } = lastAwaited;
    lastAwaited.current = awaited;
    if (isReady && before.length && !awaited.length && before.every(isFriend)) verb.current?.click();
  });

  async function submit() {
    if (other && !isFriend(other.userId)) {
      await onAddFriend(other.userId);
      if (relationTo(shell, other.userId).friendship !== 'friends') return undefined;
    }
    return addPeople(shell, added);
  }
  return (
    <FormDialog
      title={t('call.add')}
      description={t(awaited.length && chosen.length ? 'call.addOnceAccepted' : 'call.addHint')}
      verb={t('call.add')}
      verbRef={verb}
      isComplete={added.length > 0 && !awaited.includes(other?.userId ?? '')}
      onSubmit={submit}
      onClose={onClose}
    >
      <GroupMemberPicker
        friends={friends.filter(({ userId }) => userId !== other?.userId)}
        chosen={chosen}
        present={other && [other.userId]}
        companion={other && !isFriend(other.userId) ? describeOther(other) : undefined}
        most={mostPeople - 2}
        onChange={next => use(callGuests).set({ callId: call?.id, chosen: next })}
      />
    </FormDialog>
  );
}

const describeOther = ({ userId, displayName, username = '' }: DirectCallRecord['participants'][number]) => ({
  userId,
  displayName,
  username,
});
