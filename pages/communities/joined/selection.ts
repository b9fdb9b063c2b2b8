import { reuseKnown } from '#core/state/changeRecords.ts';
import { createStore } from '#core/state/store.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityList } from './communityList.ts';
import { fallbackChannel, fallbackWorkspaceCommunity } from './fallbackCommunity.ts';
import type { NavigationMemory } from './navigationMemory.ts';
import { buildKindShellChannel, findWorkspaceChannel, listWorkspaceChannels } from './workspaceChannels.ts';

/** Both are always there: made-up ones stand in while there is nothing to select. */
export interface Selection {
  readonly community: WorkspaceCommunity;
  readonly channel: WorkspaceChannel;
}

interface SelectionNeeds {
  communities: Pick<CommunityList, 'getSnapshot' | 'subscribe'>;
  memory: NavigationMemory;
}

/**
 * The community and the channel that the person has chosen. The choice stands also while the community isn't there:
 * whoever loses the one they are in must not go on writing in another.
 */
export function createSelection({ communities, memory }: SelectionNeeds) {
  let wished: { communityId?: string; channelId?: string | undefined } = {};

  function resolve(): Selection {
    const all = communities.getSnapshot();
    const community = wished.communityId ? all.find(({ id }) => id === wished.communityId) : all[0];
    if (!community) return { community: fallbackWorkspaceCommunity, channel: fallbackChannel };
    if (community.kind !== 'text') return { community, channel: buildKindShellChannel(community) };
    const channelId = memory.resolveTextChannelId(community, wished.channelId);
    const channel = findWorkspaceChannel(community, channelId);
    // Until the channels have loaded the wish stands.
    if (channel) {
      wished = { ...wished, channelId: channel.id };
      memory.rememberTextChannel(community, channel.id);
    }
    return { community, channel: channel ?? fallbackChannel };
  }

  const store = createStore(resolve());
  const settle = () => store.update(known => reuseKnown(known, resolve()));
  communities.subscribe(settle);

  function select(communityId: string, channelId: string | undefined): void {
    wished = { communityId, channelId };
    settle();
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    /** Opens a community at the given channel, else where the person left it. Add one that isn't listed first. */
    switchCommunity: (communityId: string, channelId?: string): void => select(communityId, channelId),

    /** Does nothing in communities without channels. */
    setActiveChannelId(channelId: string): void {
      const { community } = store.getSnapshot();
      if (community.kind === 'text') select(community.id, channelId);
    },

    /** Goes up or down the text channels and stops at either end. */
    selectChannelByOffset(offset: number): void {
      const { community, channel } = store.getSnapshot();
      const channels = listWorkspaceChannels(community).filter(({ type }) => type === 'text');
      // The list may hold another record of it by now.
      const from = Math.max(
        0,
        channels.findIndex(({ id }) => id === channel.id),
      );
      const target = channels[Math.min(Math.max(0, from + offset), channels.length - 1)];
      if (target && community.kind === 'text') select(community.id, target.id);
    },
  };
}
