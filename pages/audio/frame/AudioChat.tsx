import { useChannelMessagePin } from '#chat/live/useChannelMessagePin.ts';
import { ChannelMessages } from '#chat/screen/ChannelMessages.tsx';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { CommunityAccess } from '#communities/rules/communityPermissions.ts';

interface AudioChatProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  chat: WorkspaceChannel;
}

/** What listeners write to each other: a channel like any other, but without threads. */
export const AudioChat = ({ community, access, chat }: AudioChatProps) => (
  <ChannelMessages
    community={community}
    channel={chat}
    access={access}
    searchQuery={undefined}
    target={undefined}
    pin={useChannelMessagePin(chat.id)}
  />
);
