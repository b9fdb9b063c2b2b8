import type { ChannelPlace, MessagePlace } from '#chat/history/channelMessages.ts';
import type { Typing } from '#chat/live/followTyping.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore } from '#core/state/store.ts';
import { directConversations } from '#direct/conversations/directConversations.ts';
import { dmTypingChannel } from '#direct/live/dmTypingChannel.ts';
import { conversationChanges } from '#direct/messages/conversationChanges.ts';
import { directMessages } from '#direct/messages/directMessages.ts';
import { directWriting } from '#direct/messages/directWriting.ts';
import { friendService } from '#people/relations/friendService.ts';
import { noFriends } from '#people/relations/friendState.ts';
import { attentionId } from '#shell/attention/attention.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import type { DirectCalls } from '#voice/calls/directCalls.ts';
import { dmCallHistory } from '#voice/calls/dmCallHistory.ts';
import { callOrReturn } from '../call/outgoingCall.ts';
import { readNotices } from '../mainWindow/readNotices.ts';
import { lendTranslation } from '../translation/lentTranslation.ts';
import type { HistoryStep, LentConversation, TypingStep } from './conversation.ts';

const answer = <Data>(data: Data) => ({ ok: true, data }) as const;

/** Keeps the conversation open here for as long as a small window shows it. */
export function lendConversation(shell: Shell, id: string) {
  const { use } = shell;
  const messages = use(directMessages);
  const conversations = use(directConversations);
  const calls = use(dmCallHistory);
  const writing = use(directWriting);
  const typists = createStore<readonly string[]>([]);
  let typing: Typing | undefined;
  const stops = [
    messages.openConversation(id),
    readNotices(
      shell,
      attentionId.directMessages(id),
      messages.of(id),
      ({ context }) => context.deepLink === `zuvan://dm/${id}`,
    ),
  ];
  // It may not be among the latest.
  if (!conversations.getSnapshot().some(one => one.id === id)) void conversations.refresh(id);

  const ownCalls = deriveStore({ calls }, parts => parts.calls.filter(({ conversationId }) => conversationId === id));
  let known = noFriends;
  const friendship = deriveStore({ conversations, people: use(friendService) }, ({ conversations, people }) => {
    const participantId = conversations.find(one => one.id === id)?.participantUserId;
    const isThem = ({ userId }: { readonly userId: string }) => userId === participantId;
    const friends = people.friends.filter(isThem);
    const requests = people.requests.filter(isThem);
    known = reuseKnown(known, { ...people, friends, requests, suggestions: [] });
    return known;
  });
  const lent = deriveStore(
    { conversations, history: messages.of(id), calls: ownCalls, typing: typists, friendship },
    ({ conversations, ...rest }): LentConversation | undefined => {
      const conversation = conversations.find(one => one.id === id);
      return conversation && { conversation, ...rest };
    },
  );
  function type(step: TypingStep): void {
    if (step === 'start') typing?.sendTypingStart();
    else if (step === 'stop') typing?.sendTypingStop();
    else {
      typing?.leave();
      typing = step === 'join' ? use(dmTypingChannel).follow(id) : undefined;
      typists.set(typing?.getSnapshot() ?? []);
      typing?.subscribe(typists.set);
    }
  }
  const does =
    <Given extends unknown[]>(act: (...given: Given) => unknown) =>
    (...given: Given) => {
      void act(...given);
      return answer(undefined);
    };
  return {
    ...lent,
    end() {
      type('leave');
      for (const stop of stops) stop();
    },
    actions: {
      ...use(conversationChanges),
      ...lendTranslation(shell),
      send: async (...message: Parameters<typeof writing.send>) => answer(await writing.send(...message)),
      retry: does(writing.retry),
      removeUnsent: does(writing.removeUnsent),
      edit: async (...message: Parameters<typeof writing.edit>) => answer(await writing.edit(...message)),
      remove: does(writing.remove),
      react: does(writing.react),
      read: async (step: HistoryStep, place: ChannelPlace) => answer(await messages[step](place)),
      type: does(type),
      showMessage: async (place: MessagePlace) => answer(await messages.showMessage(place)),
      async refreshList() {
        const list = await conversations.refresh(id);
        // The conversation comes with the next state: the others needn't cross.
        return list.ok ? answer(undefined) : list;
      },
      markCallsRead: async (conversationId: string) => answer(await calls.markConversationRead(conversationId)),
      removeCall: async (call: DirectCallRecord) => answer(await calls.dismissCall(call)),
      call: (...person: Parameters<DirectCalls['call']>) => callOrReturn(shell, ...person),
    },
  };
}
