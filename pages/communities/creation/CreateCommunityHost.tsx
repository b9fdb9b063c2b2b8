import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { CreateCommunityModal } from './CreateCommunityModal.tsx';
import { foundCommunity } from './foundCommunity.ts';

export function CreateCommunityHost({ onClose }: DialogProps) {
  const shell = useShell();
  return <CreateCommunityModal onClose={onClose} onSubmit={submission => foundCommunity(shell, submission)} />;
}
