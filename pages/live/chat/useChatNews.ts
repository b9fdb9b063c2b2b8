import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { liveChats } from './liveChat.ts';
import type { LiveChatMessage } from './liveChatMessage.ts';

const noChat = { messages: createStore<readonly LiveChatMessage[]>([]), readUntil: createStore('') };

/** Whether others have written beside a stream since the person last looked there. Without a stream nothing is asked. */
export function useChatNews(sessionId: string | null | undefined): boolean {
  const { use, userId } = useShell();
  const { messages, readUntil } = sessionId ? use(liveChats)(sessionId) : noChat;
  const seen = useStoreValue(readUntil);
  const unheard = [userId, ...useStoreValue(use(blockedUserIds))];
  return useStoreValue(messages, all =>
    all.some(({ createdAt, authorId }) => createdAt > seen && !unheard.includes(authorId)),
  );
}
