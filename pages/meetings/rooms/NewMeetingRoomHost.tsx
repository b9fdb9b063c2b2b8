import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { CommunityMeetingRoom } from './meetingRoom.ts';
import { RoomEditor } from './panel/RoomEditor.tsx';

/** Makes a meeting room from wherever somebody looks for it, and leads to its door. */
export function NewMeetingRoomHost({ community, onClose }: DialogProps & { community: WorkspaceCommunity }) {
  const { use } = useShell();
  async function lead({ channelId }: CommunityMeetingRoom) {
    const communities = use(communityStore);
    const { selection } = communities;
    if (!channelId) return;
    await communities.seekChannels(community.id, [channelId]);
    if (selection.getSnapshot().community.id === community.id) selection.setActiveChannelId(channelId);
  }
  return <RoomEditor community={community} mode="meeting" onClose={onClose} onSaved={lead} />;
}
