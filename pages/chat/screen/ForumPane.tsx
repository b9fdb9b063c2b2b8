import { type ComponentProps, useEffect } from 'react';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { ForumChannelView } from '../forum/ForumChannelView.tsx';
import { messageStore } from '../history/messageStore.ts';
import { useReadPosition } from './useReadPosition.ts';

interface ForumPaneProps extends ComponentProps<typeof ForumChannelView> {
  community: WorkspaceCommunity;
  channel: WorkspaceChannel;
}

/** A forum on screen. Its posts are messages of its channel as well: whoever sees the list has read them. */
export function ForumPane(props: ForumPaneProps) {
  const { community, channel } = props;
  const communityId = community.id;
  const channelId = channel.id;
  const { use, attention } = useShell();
  useEffect(() => {
    const close = use(messageStore).openChannel({ communityId, channelId });
    attention.show(channelId, true);
    return () => {
      attention.hide(channelId);
      close();
    };
  }, [use, attention, communityId, channelId]);
  const history = useShellValue(shell => shell.use(messageStore).of(channelId));
  useReadPosition(communityId, channel, history);
  return <ForumChannelView {...props} />;
}
