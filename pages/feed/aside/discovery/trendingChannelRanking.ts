import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { MentionFeedItem } from '../../items/mentionFeedItem.ts';

const trendingChannelWeights = { uniqueActor: 5, reactionCap: 10, commentCap: 10, repeatBonusCap: 6 } as const;

export interface TrendingChannel {
  readonly channel: WorkspaceChannel;
  readonly community: WorkspaceCommunity;
  readonly score: number;
  /** What its posts have called forth, each counted up to a limit. */
  readonly engagement: number;
  readonly recentActivityAt: string;
}

const hour = 3_600_000;
const window = 72 * hour;

/**
 * Public channels in which many people take part at the moment. The clock is the newest post: whoever looks at an old feed
 * sees what was on then. Somebody's later posts count little, so that nobody can write a channel to the top alone.
 */
export function topTrendingChannels(
  posts: readonly MentionFeedItem[],
  communities: readonly WorkspaceCommunity[],
  most: number,
): TrendingChannel[] {
  const now = Math.max(...posts.map(({ createdAt }) => Date.parse(createdAt)));
  const recent = posts.filter(({ createdAt }) => now - Date.parse(createdAt) <= window);
  return [...Map.groupBy(recent, ({ channelId }) => channelId)]
    .flatMap(([channelId, found]) => {
      const community = communities.find(({ id }) => id === found[0]!.communityId);
      const channel = community && findWorkspaceChannel(community, channelId);
      return channel && isPublic(community, channel) ? [{ channel, community, ...rate(found, now) }] : [];
    })
    .sort(
      (one, other) =>
        other.score - one.score ||
        Date.parse(other.recentActivityAt) - Date.parse(one.recentActivityAt) ||
        one.channel.id.localeCompare(other.channel.id),
    )
    .slice(0, most);
}

const isPublic = (community: WorkspaceCommunity, channel: WorkspaceChannel): boolean =>
  community.visibility === 'public' &&
  community.discoveryListed &&
  !channel.isPrivate &&
  channel.publicReadEnabled &&
  channel.type !== 'voice';

function rate(posts: readonly MentionFeedItem[], now: number) {
  const { uniqueActor, reactionCap, commentCap, repeatBonusCap } = trendingChannelWeights;
  const answersTo = ({ reactions, commentCount }: MentionFeedItem) =>
    Math.min(
      reactionCap,
      reactions.reduce((sum, { count }) => sum + count, 0),
    ) + Math.min(commentCap, commentCount);
  const actors = new Set(posts.flatMap(({ authorId, commenterIds }) => [authorId, ...commenterIds]));
  const oldestFirst = posts.toSorted((one, other) => Date.parse(one.createdAt) - Date.parse(other.createdAt));
  let score = actors.size * uniqueActor;
  for (const [first, ...later] of Map.groupBy(oldestFirst, ({ authorId }) => authorId).values()) {
    const age = now - Date.parse(first!.createdAt);
    score += (1 + answersTo(first!)) * (1 - age / window) + Math.min(repeatBonusCap, later.length);
  }
  return {
    score: Number(score.toFixed(6)),
    engagement: posts.reduce((sum, post) => sum + answersTo(post), 0),
    recentActivityAt: oldestFirst.at(-1)!.createdAt,
  };
}
