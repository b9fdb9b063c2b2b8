import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { createChannel } from '../channelActions.ts';
import type { CreateChannelPlace } from '../channelDialogs.ts';
import { CreateChannelModal } from './CreateChannelModal.tsx';

export function CreateChannelHost({ community, categoryId, type, onClose }: DialogProps & CreateChannelPlace) {
  const shell = useShell();
  return (
    <CreateChannelModal
      community={community}
      defaultCategoryId={categoryId}
      defaultType={type}
      onClose={onClose}
      onSubmit={channel => createChannel(shell, community.id, channel)}
    />
  );
}
