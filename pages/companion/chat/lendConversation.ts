import type { ChannelPlace, MessagePlace } from '#chat/history/channelMessages.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { directConversations } from '#direct/conversations/directConversations.ts';
import { directMessages } from '#direct/messages/directMessages.ts';
import { directWriting } from '#direct/messages/directWriting.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { callHistory } from '#voice/calls/callHistory.ts';
import { callPerson } from '#voice/calls/callPerson.ts';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import type { LentConversation } from './conversation.ts';

type Page = 'refresh' | 'loadOlder' | 'loadNewer' | 'returnToNewest';

const answer = <Data>(data: Data) => ({ ok: true, data }) as const;

/** Keeps the conversation open here for as long as a small window shows it. */
export function lendConversation({ use }: Shell, id: string) {
  const messages = use(directMessages);
  const conversations = use(directConversations);
  const calls = use(callHistory);
  const writing = use(directWriting);
  const end = messages.openConversation(id);
  // It may not be among the latest.
  if (!conversations.getSnapshot().some(one => one.id === id)) void conversations.refresh(id);

  const ownCalls = deriveStore({ calls }, parts => parts.calls.filter(({ conversationId }) => conversationId === id));
  const lent = deriveStore(
    { conversations, history: messages.of(id), calls: ownCalls },
    ({ conversations, history, calls }): LentConversation | undefined => {
      const conversation = conversations.find(one => one.id === id);
      return conversation && { conversation, history, calls };
    },
  );
  const does =
    <Given extends unknown[]>(act: (...given: Given) => unknown) =>
    (...given: Given) => {
      void act(...given);
      return answer(undefined);
    };
  return {
    ...lent,
    end,
    actions: {
      send: async (...message: Parameters<typeof writing.send>) => answer(await writing.send(...message)),
      retry: does(writing.retry),
      removeUnsent: does(writing.removeUnsent),
      edit: does(writing.edit),
      remove: does(writing.remove),
      react: does(writing.react),
      verifyUpload: writing.verifyUpload,
      read: async (page: Page, place: ChannelPlace) => answer(await messages[page](place)),
      showMessage: async (place: MessagePlace) => answer(await messages.showMessage(place)),
      refreshList: () => conversations.refresh(id),
      removeCall: async (call: DirectCallRecord) => answer(await calls.remove(call)),
      call: does(use(callPerson)),
    },
  };
}
