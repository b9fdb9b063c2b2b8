import { deriveStore } from '#core/state/deriveStore.ts';
import { directConversations } from '#direct/conversations/directConversations.ts';
import { kept } from '#shell/kernel/kept.ts';
import { blockedUserIds } from '../../relations/blockedUserIds.ts';
import { friendService } from '../../relations/friendService.ts';
import type { FriendPerson } from '../../relations/friendState.ts';

/** Those with whom the person talks, the latest first, and then their friends to whom they haven't written yet. */
export const recipients = kept('shareRecipients', ({ use }) =>
  deriveStore(
    { talks: use(directConversations), state: use(friendService), blocked: use(blockedUserIds) },
    ({ talks, state: { friends }, blocked }): readonly FriendPerson[] => {
      const partners = talks
        .filter(talk => talk.acceptanceState === 'accepted' && talk.peerAcceptanceState === 'accepted')
        .map(({ participantUserId: userId, participantName: displayName, participantUsername: username }) => ({
          userId,
          displayName,
          username,
        }))
        .filter(({ userId }) => !blocked.includes(userId));
      return [...partners, ...friends.filter(({ userId }) => !partners.some(partner => partner.userId === userId))];
    },
  ),
);
