import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { useCommunity } from '../../joined/useCommunity.ts';
import { listWorkspaceChannels } from '../../joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getVoiceRights } from '../../rules/channelAccess.ts';
import { getCommunityAccess } from '../../rules/communityPermissions.ts';

/** Those that the person may enter. */
export function listVoiceRooms(userId: string, community: WorkspaceCommunity): readonly WorkspaceChannel[] {
  const access = getCommunityAccess(userId, community);
  return listWorkspaceChannels(community).filter(
    channel => channel.type === 'voice' && getVoiceRights(access, channel).canJoin,
  );
}

/** For the kinds of place that are a room of the community: one for voices, and one for meetings. */
export const roomIcons: Readonly<Record<string, IconName>> = { voice_room: 'voice', video_room: 'video' };

/** The room in which people meet; nothing for whoever may not enter it. A time-out ends, and hides no room. */
export function useEventRoom(event: CommunityEvent): WorkspaceChannel | undefined {
  const { userId } = useShell();
  const { communityId, locationType, locationData } = event;
  const community = useCommunity(communityId);
  if (!(locationType in roomIcons) || !community) return undefined;
  const rooms = community.ownTimeout ? listWorkspaceChannels(community) : listVoiceRooms(userId, community);
  return rooms.find(({ id, type }) => id === locationData.channelId && type === 'voice');
}
