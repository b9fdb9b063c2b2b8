import type { WorkspaceMessage } from '../history/workspaceMessage.ts';

/**
 * The message above which "Unread messages" stands: the first that somebody else wrote after the last one read. None
 * while that one is out of reach, as then more unread ones may lie above.
 */
export function findFirstUnreadMessageId(
  messages: readonly WorkspaceMessage[],
  lastReadId: string | undefined,
  currentUserId: string,
): string | undefined {
  const lastRead = messages.findIndex(message => message.id === lastReadId);
  if (lastRead < 0) return undefined;
  return messages.slice(lastRead + 1).find(message => message.authorId !== currentUserId && !message.threadId)?.id;
}
