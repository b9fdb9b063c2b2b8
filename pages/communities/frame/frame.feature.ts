import type { Feature } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { view } from '#shell/navigation/view.ts';
import { communityStore } from '../joined/communityStore.ts';
import { fallbackChannel } from '../joined/fallbackCommunity.ts';
import { CommunityWorkspaceFrame } from './CommunityWorkspaceFrame.tsx';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** Shows what is selected in the community store, at the message that is marked. */
    community: { readonly messageId?: string };
  }
}

export const feature: Feature = {
  name: 'communityPanes',
  shows: [
    view('community', {
      load: async () => (await import('./CommunityPanes.tsx')).CommunityPanes,
      frame: CommunityWorkspaceFrame,
      within: 'communities',
      addressFollows: ({ use }) => use(communityStore).selection,
      address: ({ messageId }, shell) => {
        const { channel } = shell.use(communityStore).selection.getSnapshot();
        if (channel.id === fallbackChannel.id) return selectedCommunityPath(shell);
        return `${selectedCommunityPath(shell)}/channel/${channel.id}${messageId ? `/message/${messageId}` : ''}`;
      },
    }),
  ],
};

const selectedCommunityPath = ({ use }: Shell) =>
  `/community/${use(communityStore).selection.getSnapshot().community.id}`;
