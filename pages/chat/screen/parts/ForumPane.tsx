import { type ComponentProps, useEffect } from 'react';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { CommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useStrayKeys } from '../../composer/useStrayKeys.ts';
import { ForumChannelView } from '../../forum/ForumChannelView.tsx';
import { messageStore } from '../../history/messageStore.ts';
import { useReadPosition } from '../useReadPosition.ts';
import { VisitorPane } from './VisitorPane.tsx';

interface ForumPaneProps extends ComponentProps<typeof ForumChannelView> {
  community: WorkspaceCommunity;
  channel: WorkspaceChannel;
  access: CommunityAccess;
}

/** What people begin to write with a post open is for that one. */
const noField = { current: null };

/** A forum on screen. Its posts are messages of its channel as well: whoever sees the list has read them. */
export function ForumPane({ access, ...forum }: ForumPaneProps) {
  const { community, channel } = forum;
  const communityId = community.id;
  const channelId = channel.id;
  const { use, attention } = useShell();
  useStrayKeys(noField);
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
  return (
    <>
      <ForumChannelView {...forum} />
      {access.isVisitor && (
        <VisitorPane community={community} channelId={channelId} access={access} sendBlockReason="sendJoinFirst" />
      )}
    </>
  );
}
