import { communityStore } from '#communities/joined/communityStore.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';
import { visibleMentionContexts } from '../items/visibleMentionContexts.ts';

/** Where a post stands, as far as that is known already. */
export function useFeedPlace({ communityId, channelId }: Pick<MentionFeedItem, 'communityId' | 'channelId'>) {
  const { use } = useShell();
  const joined = useStoreValue(use(communityStore), communities => communities.find(({ id }) => id === communityId));
  const community =
    useStoreValue(use(visibleMentionContexts), ({ communities }) => communities.find(({ id }) => id === communityId)) ??
    joined;
  const channel = community && listWorkspaceChannels(community).find(({ id }) => id === channelId);
  return { community, channel };
}
