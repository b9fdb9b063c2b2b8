import { communityStore } from '#communities/joined/communityStore.ts';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getVoiceRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import { hasRoom } from '../rooms/isInRoom.ts';
import { type LastRoom, lastRoom } from '../rooms/lastRoom.ts';
import { voiceSession } from '../session/voiceSession.ts';

interface WayToChannel extends Pick<LastRoom, 'isMeeting'> {
  readonly community: WorkspaceCommunity;
  readonly channel: WorkspaceChannel;
}

/** For guests, who belong to no community there. */
interface WayToMeeting extends NonNullable<LastRoom['meeting']> {
  readonly communityId: string;
}

/** Back into the room that the person was in before a restart, if it is still there and they may still enter. */
export const wayBack = kept('voiceWayBack', ({ use, userId }) => {
  const joined = use(communityStore);
  return deriveStore(
    { last: use(lastRoom), communities: joined, listStatus: joined.listStatus, voice: use(voiceSession) },
    ({ last, communities, listStatus, voice }): WayToChannel | WayToMeeting | null => {
      if (!last || hasRoom(voice)) return null;
      const { communityId, meeting } = last;
      const community = communities.find(({ id }) => id === communityId);
      if (!community && meeting && listStatus === 'ready') return { communityId, ...meeting };
      const channel = community && findWorkspaceChannel(community, last.channelId);
      if (!channel || !getVoiceRights(getCommunityAccess(userId, community), channel).canJoin) return null;
      return { community, channel, isMeeting: last.isMeeting };
    },
  );
});
