import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { notificationPolicy } from '#shell/navigation/badgeFacts.ts';

export interface LiveBroadcast {
  readonly id: string;
  readonly communityId: string;
}

/** What is on the air in the person's stations. `followLiveBroadcasts` keeps it current. */
export const liveBroadcasts = kept('liveBroadcasts', () => createStore<readonly LiveBroadcast[]>([]));

/** Stands beside the way to the stations. Whoever doesn't want to be disturbed isn't told. */
export const radioLive = kept('radioLive', ({ use }) =>
  deriveStore(
    { broadcasts: use(liveBroadcasts), policy: use(notificationPolicy) },
    ({ broadcasts, policy: { doNotDisturb, mutedCommunityIds } }): number | 'live' =>
      !doNotDisturb && broadcasts.some(({ communityId }) => !mutedCommunityIds.includes(communityId)) ? 'live' : 0,
  ),
);
