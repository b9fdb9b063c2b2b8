import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { createCommunity } from '../community/communityActions.ts';
import { CreateCommunityModal } from './CreateCommunityModal.tsx';

export function CreateCommunityHost({ onClose }: DialogProps) {
  const shell = useShell();
  return <CreateCommunityModal onClose={onClose} onSubmit={submission => createCommunity(shell, submission)} />;
}
