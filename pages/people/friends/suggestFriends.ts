import { communityStore } from '#communities/joined/communityStore.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { blockedUserIds } from '../relations/blockedUserIds.ts';
import type { FriendState, FriendSuggestionRecord } from '../relations/friendState.ts';
import { partedPeople } from '../relations/partedPeople.ts';
import { rankFriendSuggestions } from './rankFriendSuggestions.ts';

/**
 * Whom the person may know. The backend alone names them, as it knows who keeps away from whom; whoever has lately talked
 * to them comes first.
 */
export function suggestFriends(
  { use, userId: ownId }: Pick<Shell, 'use' | 'userId'>,
  { friends, requests, suggestions }: FriendState,
  most = 6,
): FriendSuggestionRecord[] {
  const communities = use(communityStore).getSnapshot();
  const accessibleMentions = use(notificationCenter)
    .getSnapshot()
    .items.flatMap(({ category, createdAt, actorId: authorId }) =>
      authorId && (category === 'mention' || category === 'reply')
        ? [{ createdAt, authorId, mentionedUserIds: [ownId] }]
        : [],
    );
  const known = new Set([...friends, ...requests].map(({ userId }) => userId).concat(use(partedPeople).getSnapshot()));
  const suggested = new Map(
    suggestions.filter(({ userId }) => !known.has(userId)).map(suggestion => [suggestion.userId, suggestion]),
  );
  const ranked = rankFriendSuggestions({
    currentUserId: ownId,
    // They are followed, but no friends yet.
    followedUserIds: [],
    blockedUserIds: use(blockedUserIds).getSnapshot(),
    candidates: communities.flatMap(({ members }) => members).filter(({ userId }) => suggested.has(userId)),
    communities,
    accessibleMentions,
    limit: 20,
  });
  const scores = new Map(ranked.map(({ member, score }) => [member.userId, score]));
  const scoreOf = ({ userId, mutualCommunityCount }: FriendSuggestionRecord) =>
    scores.get(userId) ?? Math.min(mutualCommunityCount, 3) * 20;
  return [...suggested.values()].sort((one, other) => scoreOf(other) - scoreOf(one)).slice(0, most);
}
