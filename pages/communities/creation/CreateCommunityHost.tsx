import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { createCommunity } from '../community/communityActions.ts';
import { CreateCommunityModal } from './CreateCommunityModal.tsx';

export function CreateCommunityHost({ onClose }: DialogProps) {
  const shell = useShell();
  const { leaveUnsaved: title, leaveUnsavedHint: body, leave: verb } = useUiTexts();

  async function close(isUnfinished: boolean) {
    if (!isUnfinished || (await askToConfirm(shell, { title, body, verb, tone: 'danger' }))) onClose();
  }
  return (
    <CreateCommunityModal
      onClose={isUnfinished => void close(isUnfinished)}
      onSubmit={submission => createCommunity(shell, submission)}
    />
  );
}
