import { createLimiter } from '#core/state/createLimiter.ts';
import { createTickets } from '#core/state/tickets.ts';
import type { Attention } from '#shell/attention/attention.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { type ChannelUnreadState, channelUnreadService } from './channelUnreadService.ts';
import type { CommunityList } from './communityList.ts';
import type { CountSinceRead } from './communityServices.ts';
import { withUnread } from './unreadRules.ts';
import { listWorkspaceChannels } from './workspaceChannels.ts';

interface UnreadCountsNeeds {
  communities: Pick<CommunityList, 'find' | 'patchCommunity' | 'setCommunityUnreadState'>;
  attention: Pick<Attention, 'isReading'>;
  countSinceRead: CountSinceRead;
}

/** Somebody may be in a hundred communities, and wait for something else meanwhile. */
const atOnce = 4;

/** Brings the backend's counts of what is unread to the channels. */
export function createUnreadCounts({ communities, attention, countSinceRead }: UnreadCountsNeeds) {
  const tickets = createTickets();
  const inTurn = createLimiter(atOnce);

  async function count(communityId: string): Promise<readonly ChannelUnreadState[] | undefined> {
    communities.patchCommunity(communityId, { haveCountsFailed: undefined });
    const answer = await channelUnreadService.listCommunityUnread(communityId);
    if (!answer.ok) communities.patchCommunity(communityId, { haveCountsFailed: true });
    return answer.ok ? countSinceRead(answer.data) : undefined;
  }

  return {
    /** The answer lays the counts over the channels, which may still be loading, and names those that are unread. */
    async ask(communityId: string): Promise<() => readonly string[]> {
      const isCurrent = tickets.take(communityId);
      const { asked, states } = await inTurn(async () => ({
        asked: communities.find(communityId),
        // Whoever has asked again meanwhile waits further back in the line.
        states: isCurrent() ? await count(communityId) : undefined,
      }));
      return () => {
        const known = communities.find(communityId);
        if (!states || !known || !isCurrent()) return [];
        const changed = asked ? findChanged(asked, known) : new Set();
        communities.setCommunityUnreadState(
          communityId,
          states
            .filter(state => !changed.has(state.channelId))
            .map(state => {
              const isRead = attention.isReading(state.channelId);
              const { unreadCount, mentionCount } = state;
              return { ...state, unread: !isRead && unreadCount > 0, mentionCount: isRead ? 0 : mentionCount };
            }),
        );
        return states.filter(state => state.unreadCount > 0).map(state => state.channelId);
      };
    },
  };
}

export type UnreadCounts = ReturnType<typeof createUnreadCounts>;

/** What somebody has written or read since the question was asked is newer than its answer. */
function findChanged(before: WorkspaceCommunity, now: WorkspaceCommunity): ReadonlySet<string> {
  const channels = new Map(listWorkspaceChannels(before).map(channel => [channel.id, channel]));
  const changed = listWorkspaceChannels(now).filter(({ id, unread = false, mentions = 0 }) => {
    const known = channels.get(id);
    return known && withUnread(known, unread, mentions) !== known;
  });
  return new Set(changed.map(({ id }) => id));
}
