import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { directInbox } from '#shell/navigation/badgeFacts.ts';
import { acquaintances } from '#shell/navigation/navigationServices.ts';
import { announceUnread } from './conversations/announceUnread.ts';
import { directConversations } from './conversations/directConversations.ts';
import { groupConversations } from './groups/groupConversations.ts';

export const feature: Feature = {
  name: 'direct',
  provides: [
    provide(
      directInbox,
      deriveStore({ conversations: directConversations, state: groupConversations }, ({ conversations, state }) => ({
        conversations,
        groups: (state.groups ?? []).map(({ unreadCount = 0 }) => ({ unreadCount })),
      })),
    ),
  ],
  adds: [add(acquaintances, 20, findPartner)],
  start({ attention, userId }) {
    const stops = [
      directConversations.follow(userId, conversation => void announceUnread(conversation, attention)),
      groupConversations.follow(),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  },
};

function findPartner(userId: string): WorkspaceMember | undefined {
  const conversation = directConversations.getSnapshot().find(one => one.participantUserId === userId);
  return (
    conversation && {
      id: userId,
      userId,
      displayName: conversation.participantName,
      username: conversation.participantUsername,
      avatarSeed: userId,
      status: conversation.participantStatus,
      statusText: conversation.participantStatusText ?? '',
      roleId: '',
    }
  );
}
