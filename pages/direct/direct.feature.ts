import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { add } from '#shell/kernel/slot.ts';
import { directInbox } from '#shell/navigation/badgeFacts.ts';
import { acquaintances } from '#shell/navigation/navigationServices.ts';
import { directConversations } from './conversations/directConversations.ts';
import { groupConversations } from './groups/groupConversations.ts';

const inbox = kept('directInbox', ({ use }) => {
  const sources = { conversations: use(directConversations), state: use(groupConversations) };
  return deriveStore(sources, ({ conversations, state }) => ({
    conversations,
    groups: (state.groups ?? []).map(({ unreadCount = 0 }) => ({ unreadCount })),
  }));
});

export const feature: Feature = {
  name: 'direct',
  keeps: [directConversations, groupConversations],
  provides: [provide(directInbox, inbox)],
  adds: [add(acquaintances, 20, findPartner)],
};

function findPartner(userId: string, { use }: Shell): WorkspaceMember | undefined {
  const conversation = use(directConversations)
    .getSnapshot()
    .find(one => one.participantUserId === userId);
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
