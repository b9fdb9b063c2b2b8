import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { wordsOf } from '#chat/text/wordsOf.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { directConversations } from '#direct/conversations/directConversations.ts';
import { conversationChanges } from '#direct/messages/conversationChanges.ts';
import { directMessages } from '#direct/messages/directMessages.ts';
import { directPlace } from '#direct/messages/directPlace.ts';
import { directWriting } from '#direct/messages/directWriting.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { ConversationNews } from './news.ts';

/** As many as a card has room for. */
const most = 2;

export function lendNews({ use, userId }: Shell, id: string) {
  const messages = use(directMessages);
  const conversations = use(directConversations);
  const close = messages.openConversation(id);
  let known: ConversationNews | undefined;
  const news = deriveStore(
    { conversations, history: messages.of(id) },
    ({ conversations, history }): ConversationNews | undefined => {
      const conversation = conversations.find(one => one.id === id);
      if (!conversation || (history.status !== 'ready' && !known)) return known;
      const { unreadCount, lastReadAt = 0, participantUserId, participantName: displayName } = conversation;
      const isNew = ({ authorId, createdAt, deletedAt }: WorkspaceMessage) =>
        authorId !== userId && !deletedAt && new Date(createdAt) > new Date(lastReadAt);
      known = reuseKnown(known, {
        person: { userId: participantUserId, displayName },
        messages: (unreadCount ? history.messages.filter(isNew) : [])
          .slice(-most)
          .map(({ id, body, createdAt }) => ({ id, text: wordsOf(body), createdAt })),
      });
      return known;
    },
  );
  return {
    ...news,
    end: close,
    actions: {
      async reply(body: string) {
        const conversation = conversations.getSnapshot().find(one => one.id === id);
        // Whoever answers a stranger wants to talk to them. Before that nothing would arrive.
        const isOpen =
          conversation?.acceptanceState !== 'pending' || (await use(conversationChanges).acceptRequest(id)).ok;
        return { ok: true, data: isOpen && (await use(directWriting).send(directPlace(id), { body })) } as const;
      },
    },
  };
}
