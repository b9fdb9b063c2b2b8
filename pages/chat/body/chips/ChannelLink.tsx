import { channelIcons } from '#communities/channels/channelIcons.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { canViewChannel } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import './ChannelLink.css';

interface ChannelLinkProps {
  communityId: string;
  name: string;
}

/** Leads to a channel that a message names. What is none, or none that the reader sees, stays as it was written. */
export function ChannelLink({ communityId, name }: ChannelLinkProps) {
  const shell = useShell();
  const channel = useShellValue(
    ({ use }) => use(communityStore),
    communities => {
      const community = communities.find(({ id }) => id === communityId);
      if (!community) return undefined;
      const access = getCommunityAccess(shell.userId, community);
      return listWorkspaceChannels(community).find(one => one.name === name && canViewChannel(access, one));
    },
  );
  if (!channel) return `#${name}`;
  return (
    <button
      type="button"
      className="chat-channel"
      onClick={event => {
        event.stopPropagation();
        void openCommunity(shell, communityId, channel.id);
      }}
    >
      <Icon name={channelIcons[channel.type]} size={15} />
      {name}
    </button>
  );
}
