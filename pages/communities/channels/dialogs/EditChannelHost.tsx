import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { editChannel } from '../channelActions.ts';
import type { EditedChannel } from '../channelDialogs.ts';
import { ChannelEditDialog } from './ChannelEditDialog.tsx';

export function EditChannelHost({ community, channel, beginsAt, onClose }: DialogProps & EditedChannel) {
  const shell = useShell();
  const place = { communityId: community.id, channelId: channel.id };
  return (
    <ChannelEditDialog
      channel={channel}
      beginsAt={beginsAt}
      categories={community.categories}
      onClose={onClose}
      onSubmit={changes => editChannel(shell, place, changes)}
    />
  );
}
