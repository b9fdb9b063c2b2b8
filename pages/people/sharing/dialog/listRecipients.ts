import { directConversations } from '#direct/conversations/directConversations.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { blockedUserIds } from '../../relations/blockedUserIds.ts';
import { friendService } from '../../relations/friendService.ts';
import type { FriendPerson } from '../../relations/friendState.ts';

/** Those with whom the person talks, the latest first, and then their friends to whom they haven't written yet. */
export function listRecipients({ use }: Pick<Shell, 'use'>): readonly FriendPerson[] {
  const blocked = use(blockedUserIds).getSnapshot();
  const partners = use(directConversations)
    .getSnapshot()
    .filter(talk => talk.acceptanceState === 'accepted' && talk.peerAcceptanceState === 'accepted')
    .map(({ participantUserId: userId, participantName: displayName, participantUsername: username }) => ({
      userId,
      displayName,
      username,
    }))
    .filter(({ userId }) => !blocked.includes(userId));
  const { friends } = use(friendService).getSnapshot();
  return [...partners, ...friends.filter(({ userId }) => !partners.some(partner => partner.userId === userId))];
}
