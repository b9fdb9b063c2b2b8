import { CommunityWorkspaceFrame } from '#communities/frame/CommunityWorkspaceFrame.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import type { CommunityKind } from '#communities/records/communityKind.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import type { Shell } from '#shell/kernel/shell.ts';

const selection = ({ use }: Shell) => use(communityStore).selection;

/** How a view lies in the window that shows the community which is selected in the community store. */
export const shownAsCommunity = {
  frame: CommunityWorkspaceFrame,
  addressFollows: selection,
  address: (_: unknown, shell: Shell) => `/community/${selection(shell).getSnapshot().community.id}`,
};

/** Radio and podcasts have no overview: their entry leads to the person's first community of that kind. */
export function opensFirst(kind: CommunityKind) {
  const find = ({ use }: Shell) =>
    use(communityStore)
      .getSnapshot()
      .find(community => community.kind === kind);
  return {
    isAvailable: (shell: Shell) =>
      deriveStore({ communities: shell.use(communityStore) }, () => find(shell) !== undefined),
    async open(shell: Shell) {
      const community = find(shell);
      if (community) await openCommunity(shell, community.id);
      else shell.overlays.closeTransientOverlays();
    },
  };
}
