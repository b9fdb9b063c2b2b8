import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';
import { visibleMentionContexts } from '../items/visibleMentionContexts.ts';

/** Where a post stands. */
export const useFeedPlace = ({ communityId, channelId }: Pick<MentionFeedItem, 'communityId' | 'channelId'>) =>
  useStoreValue(useShell().use(visibleMentionContexts), ({ communities }) => {
    const community = communities.find(({ id }) => id === communityId);
    const channel = community && listWorkspaceChannels(community).find(({ id }) => id === channelId);
    return { community, channel };
  });
