import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import {
  type ActiveVoiceRoom,
  activeVoiceRooms,
  type NotificationPolicySnapshot,
  notificationPolicy,
} from '#shell/navigation/badgeFacts.ts';

/** How many radio channels are on the air. Whoever doesn't want to be disturbed isn't told. */
export const radioLive = kept('radioLive', ({ use }) =>
  deriveStore(
    { rooms: use(activeVoiceRooms), communities: use(communityStore), policy: use(notificationPolicy) },
    ({ rooms, communities, policy }) =>
      policy.doNotDisturb || !isReleaseFeatureEnabled('radio') ? 0 : countLiveRadio(rooms, communities, policy),
  ),
);

function countLiveRadio(
  rooms: readonly ActiveVoiceRoom[],
  communities: readonly WorkspaceCommunity[],
  policy: NotificationPolicySnapshot,
): number {
  const live = rooms.filter(
    ({ participantCount, communityId, channelId }) =>
      participantCount > 0 &&
      communities.some(({ id, kind }) => id === communityId && kind === 'radio') &&
      !policy.mutedCommunityIds.includes(communityId) &&
      !policy.mutedChannelIds.includes(channelId),
  );
  return new Set(live.map(({ communityId, channelId }) => `${communityId} ${channelId}`)).size;
}
