import { createCommunity } from '#shell/actions/communities.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { CreateCommunityModal } from './CreateCommunityModal.tsx';

export function CreateCommunityHost({ onClose }: DialogProps) {
  const shell = useShell();
  return <CreateCommunityModal onClose={onClose} onSubmit={submission => createCommunity(shell, submission)} />;
}
