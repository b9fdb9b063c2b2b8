import type { JumpTarget } from '#chat/messages/jumpTarget.ts';
import { sidebarPieces } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { ready } from '#shell/kernel/Lazy.tsx';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { add } from '#shell/kernel/slot.ts';
import { stepThroughChannels } from '#shell/keyboard/windowKeys.ts';
import { view } from '#shell/navigation/view.ts';
import { communityStore } from '../joined/communityStore.ts';
import { fallbackChannel } from '../joined/fallbackCommunity.ts';
import { CommunityWorkspaceFrame } from './CommunityWorkspaceFrame.tsx';
import { FrequentCommunities } from './FrequentCommunities.tsx';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** Shows what is selected in the community store, at a message or a reply in its thread. */
    community: Partial<JumpTarget>;
  }
}

export const feature: Feature = {
  name: 'communityPanes',
  provides: [provide(stepThroughChannels, step)],
  adds: [add(sidebarPieces, 10, { name: 'frequentCommunities', load: ready(FrequentCommunities) })],
  shows: [
    view('community', {
      load: async () => (await import('./CommunityPanes.tsx')).CommunityPanes,
      frame: CommunityWorkspaceFrame,
      within: 'communities',
      addressFollows: ({ use }) => use(communityStore).selection,
      address: ({ messageId, replyId = messageId }, shell) => {
        const { channel } = shell.use(communityStore).selection.getSnapshot();
        if (channel.id === fallbackChannel.id) return selectedCommunityPath(shell);
        return `${selectedCommunityPath(shell)}/channel/${channel.id}${replyId ? `/message/${replyId}` : ''}`;
      },
    }),
  ],
};

function step({ navigation, use }: Shell, offset: number): boolean {
  if (navigation.getSnapshot().view !== 'community') return false;
  void navigation.open('community', () => use(communityStore).selection.selectChannelByOffset(offset));
  return true;
}

const selectedCommunityPath = ({ use }: Shell) =>
  `/community/${use(communityStore).selection.getSnapshot().community.id}`;
