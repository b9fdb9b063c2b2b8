import type { OutgoingMessage } from '#chat/sending/channelOutbox.ts';
import type { createDelivery } from '#chat/sending/createDelivery.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { directConversations } from '../conversations/directConversations.ts';
import type { DirectConversation } from '../records/directConversation.ts';
import { directMessages } from './directMessages.ts';
import { directOutbox } from './directOutbox.ts';

type Deliver = ReturnType<typeof createDelivery>;

/** What waits for the other's consent goes with its chat, on whichever device the person deletes that. */
export const deletedWithChat = failure('DM_CHAT_DELETED');

/** Whoever has asked to write gets one message through. The others wait until the other person has answered. */
export function sendOnceAccepted(shell: Shell, send: Deliver): Deliver {
  const whenWritten = shell.use(directConversations).getSnapshot();
  return async (message, signal) => {
    const { communityId, channelId, id, clientMessageId, awaitsConsent } = message;
    const before = whenWritten.find(one => one.id === channelId);
    const isDeleted = () => wasDeleted(shell, message, before);
    // They may have consented while this device was off.
    if (awaitsConsent) await shell.use(directConversations).refresh(channelId);
    if ((awaitsConsent || before?.peerAcceptanceState === 'pending') && isDeleted()) return deletedWithChat;
    const answer = await send(message, signal);
    if (!answer || answer.ok || answer.error.code !== 'DM_REQUEST_NOT_ACCEPTED' || shell.hasEnded) return answer;
    const outbox = shell.use(directOutbox);
    // There it also stands which of its files have been uploaded.
    const kept = outbox.list().find(one => one.message.clientMessageId === clientMessageId);
    if (kept) outbox.update({ ...kept.message, awaitsConsent: true });
    const place = { communityId, channelId, id };
    shell.use(directMessages).setLocalMessageDeliveryStatus({ ...place, localStatus: 'queued_offline' });
    const isAccepted = await findAnswer(shell, channelId, isDeleted, signal);
    if (signal.aborted) return undefined;
    if (isDeleted()) return deletedWithChat;
    return isAccepted ? send(message, signal) : failure('DM_REQUEST_DECLINED');
  };
}

const find = ({ use }: Shell, conversationId: string) =>
  use(directConversations)
    .getSnapshot()
    .find(({ id }) => id === conversationId);

/**
 * Whether the person has deleted the chat since they wrote a message there, for which `before` tells how it was then. Of what
 * an earlier page has left only the clocks tell. Whoever is just accepting the other's request on this device, and deletes it
 * on another, hasn't deleted a chat.
 */
function wasDeleted(
  shell: Shell,
  { channelId, createdAt, awaitsConsent }: OutgoingMessage,
  before: DirectConversation | undefined,
): boolean {
  const { acceptanceState, archivedAt } = find(shell, channelId) ?? {};
  if (acceptanceState !== 'accepted' || !archivedAt) return false;
  return awaitsConsent || !before ? Date.parse(archivedAt) > Date.parse(createdAt) : archivedAt !== before.archivedAt;
}

/** Whether the two may write to each other. Waits for their answers, unless the message is taken back. */
async function findAnswer(
  shell: Shell,
  channelId: string,
  isDeleted: () => boolean,
  signal: AbortSignal,
): Promise<boolean> {
  const conversations = shell.use(directConversations);
  // The list may be older than the refusal.
  await conversations.refresh(channelId);
  return new Promise(resolve => {
    const stop = conversations.subscribe(look);
    signal.addEventListener('abort', look);
    look();
    function look(): void {
      const known = find(shell, channelId);
      const isAccepted = known?.acceptanceState === 'accepted' && known.peerAcceptanceState === 'accepted';
      const isOver = known?.peerAcceptanceState === 'declined' || isDeleted();
      if (!isAccepted && !isOver && !signal.aborted) return;
      stop();
      signal.removeEventListener('abort', look);
      resolve(isAccepted);
    }
  });
}
