import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { KnownThings } from '#shell/surfaces/paletteSources.ts';
import { frequentCommunityStore, rankCommunities } from '../frame/frequentCommunityStore.ts';
import { communityStore } from '../joined/communityStore.ts';
import { searchLocal, showCommunity } from './searchLocal.tsx';

/** What the palette and the search find without asking anybody. */
export const thingsOfCommunities = kept('thingsOfCommunities', (shell): KnownThings => {
  const { getSnapshot, subscribe } = shell.use(communityStore);
  return {
    getSnapshot,
    subscribe,
    search: words => searchLocal(shell, words),
    suggest() {
      const joined = getSnapshot().filter(one => one.currentUserMembershipUserId && isCommunityKindEnabled(one.kind));
      const frequent = rankCommunities(joined.toReversed(), shell.use(frequentCommunityStore).getSnapshot());
      return frequent.map(community => ({ ...showCommunity(shell, community), group: 'Communities' }));
    },
    count: () => getSnapshot().length,
  };
});
