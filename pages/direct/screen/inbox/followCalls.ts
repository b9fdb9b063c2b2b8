import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import type { DirectConversation } from '../../records/directConversation.ts';

/** A call moves its conversation as a message does, whether or not the backend says so. `calls` begin with the oldest. */
export function followCalls(
  conversations: readonly DirectConversation[],
  calls: readonly DirectCallRecord[],
): readonly DirectConversation[] {
  const last = new Map(calls.map(({ conversationId, endedAt }) => [conversationId, endedAt]));
  return conversations.map(conversation => {
    const updatedAt = last.get(conversation.id);
    const isLater = updatedAt !== undefined && Date.parse(updatedAt) > Date.parse(conversation.updatedAt);
    return isLater ? { ...conversation, updatedAt } : conversation;
  });
}
