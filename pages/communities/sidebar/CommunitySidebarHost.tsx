import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { listCommunityMenu } from '#shell/menus/communityMenu.ts';
import { activeVoiceRooms } from '#shell/navigation/badgeFacts.ts';
import { eventPoint } from '#shell/notices/eventPoint.ts';
import { listChannelMenu } from '../channels/channelMenu.ts';
import { getCommunityAccess } from '../rules/communityAccess.ts';
import { CommunitySidebar } from './CommunitySidebar.tsx';

/** Gives the channel list what the shell holds. */
export function CommunitySidebarHost() {
  const shell = useShell();
  const { workspace, overlays, userId = '' } = shell;
  const { community, channel } = useShellValue(
    shell => shell.workspace.selection,
    selection => selection,
  );
  useEffect(() => workspace.openCommunity(community.id), [workspace, community.id]);
  const voiceRooms = useStoreValue(shell.use(activeVoiceRooms));
  return (
    <CommunitySidebar
      community={community}
      access={getCommunityAccess(userId, community)}
      activeChannelId={channel.id}
      peopleInVoice={new Map(voiceRooms.map(room => [room.channelId, room.participantCount]))}
      onSelectChannel={({ id }) => workspace.selection.setActiveChannelId(id)}
      onChannelContextMenu={(event, target) => {
        event.preventDefault();
        overlays.openContextMenu(eventPoint(event), target.name, listChannelMenu(shell, target));
      }}
      onOpenMenu={anchor => {
        const { left, bottom } = anchor.getBoundingClientRect();
        overlays.openContextMenu({ x: left, y: bottom }, community.name, listCommunityMenu(shell, community));
      }}
      onReloadChannels={() => void workspace.reloadCommunity(community.id)}
    />
  );
}
