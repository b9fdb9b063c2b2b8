import { CommunityWorkspaceFrame } from '#communities/frame/CommunityWorkspaceFrame.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { view } from '#shell/navigation/view.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** Both show the community that is selected in the community store. */
    radioCommunity: object;
    podcastCommunity: object;
  }
}

export const feature: Feature = {
  name: 'audio',
  shows: [
    view('radioCommunity', {
      ...shownAsCommunity(),
      entry: { key: 'radio', order: 50, icon: 'volume', section: 'primary', ...opensFirst('radio') },
    }),
    view('podcastCommunity', {
      ...shownAsCommunity(),
      entry: { key: 'podcasts', order: 60, icon: 'headphones', section: 'primary', ...opensFirst('podcast') },
    }),
  ],
};

function shownAsCommunity() {
  const selection = ({ use }: Shell) => use(communityStore).selection;
  return {
    frame: CommunityWorkspaceFrame,
    addressFollows: selection,
    address: (_: unknown, shell: Shell) => `/community/${selection(shell).getSnapshot().community.id}`,
  };
}

/** Radio and podcasts have no overview. */
function opensFirst(kind: WorkspaceCommunity['kind']) {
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
