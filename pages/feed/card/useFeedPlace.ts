import { useCommunity } from '#communities/joined/useCommunity.ts';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { visibleMentionContexts } from '../items/visibleMentionContexts.ts';

/** Where an entry stands, as far as that is known already. Only posts have a channel. */
export function useFeedPlace({ communityId, channelId }: { communityId: string; channelId?: string }) {
  const { use } = useShell();
  const joined = useCommunity(communityId);
  const community =
    useStoreValue(use(visibleMentionContexts), ({ communities }) => communities.find(({ id }) => id === communityId)) ??
    joined;
  const channel = community && findWorkspaceChannel(community, channelId);
  return { community, channel };
}
