import { serverClock } from '#core/backend/serverClock.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { kept } from '#shell/kernel/kept.ts';
import { countUnreadCalls, dmCallHistory } from '#voice/calls/dmCallHistory.ts';
import { directConversations } from '../conversations/directConversations.ts';
import { groupConversations } from '../groups/groupConversations.ts';
import type { DirectConversation } from '../records/directConversation.ts';
import { isMuted } from '../records/isMuted.ts';

/** What the person hasn't seen yet in their conversations. */
export const dmWaiting = kept('dmWaiting', ({ use }) => {
  const sources = {
    conversations: use(directConversations),
    state: use(groupConversations),
    blocked: use(blockedUserIds),
    calls: use(dmCallHistory),
  };
  return deriveStore(sources, ({ conversations, state, blocked, calls }) => {
    const groups = (state.groups ?? []).filter(({ mutedUntil }) => !isMuted(mutedUntil));
    const missed = conversations.map(talk => ({ ...talk, unreadCount: countUnreadCalls(calls, talk.id) }));
    return {
      messages:
        totalUnreadCount(conversations, blocked) +
        groups.reduce((total, { unreadCount = 0 }) => total + unreadCount, 0),
      calls: totalUnreadCount(missed, blocked),
    };
  });
});

/** How many direct messages and missed calls these are. */
export const dmUnread = kept('dmUnread', ({ use }) =>
  deriveStore({ waiting: use(dmWaiting) }, ({ waiting }) => waiting.messages + waiting.calls),
);

type Counted = Pick<
  DirectConversation,
  'participantUserId' | 'unreadCount' | 'archivedAt' | 'mutedUntil' | 'acceptanceState'
>;

/** What strangers ask waits in silence. */
export function totalUnreadCount(
  conversations: readonly Counted[],
  blocked: readonly string[],
  now = serverClock.now(),
): number {
  return conversations
    .filter(
      ({ archivedAt, participantUserId, mutedUntil, acceptanceState }) =>
        acceptanceState === 'accepted' &&
        !archivedAt &&
        !blocked.includes(participantUserId) &&
        !isMuted(mutedUntil, now),
    )
    .reduce((total, { unreadCount }) => total + unreadCount, 0);
}
