import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { acquaintances } from '#people/opening/acquaintances.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { add } from '#shell/kernel/slot.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { view } from '#shell/navigation/view.ts';
import { directConversations } from './conversations/directConversations.ts';
import { openToFriends } from './conversations/openToFriends.ts';
import { groupConversations } from './groups/groupConversations.ts';
import { dmUnread } from './unread/dmUnread.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** With a person instead of a conversation, theirs is found or begun. */
    directMessages: { readonly conversationId?: string; readonly groupId?: string; readonly userId?: string };
  }
}

export const feature: Feature = {
  name: 'direct',
  keeps: [directConversations, groupConversations, openToFriends],
  shows: [
    view('directMessages', {
      load: async () => (await import('./screen/DirectMessagesView.tsx')).DirectMessagesView,
      route: ['/messages', 'conversationId', 'groupId', 'userId'],
      entry: { key: 'dm', order: 20, icon: 'inbox', section: 'primary', badge: ({ use }) => use(dmUnread) },
    }),
  ],
  start(shell) {
    void import('./messages/sendDirect.ts').then(({ resumeUnsentDirect }) => resumeUnsentDirect(shell));
    return undefined;
  },
  adds: [
    add(acquaintances, 20, findPartner),
    followLink('directMessage', ({ navigation }, { conversationId }) =>
      navigation.open({ view: 'directMessages', conversationId }),
    ),
  ],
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
