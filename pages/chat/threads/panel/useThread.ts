import { useEffect, useEffectEvent, useState } from 'react';
import { type ThreadMessage, type ThreadRecord, type ThreadSummary, threadService } from '../threadService.ts';

interface ThreadContent {
  readonly replies: readonly ThreadMessage[];
  readonly summary: ThreadSummary;
  readonly status: 'loading' | 'ready' | 'failed';
}

/** What is said in a thread, as long as it is open. Whoever sees it has read it. */
export function useThread(thread: ThreadRecord, onFailure: (message: string) => void) {
  const [content, setContent] = useState<ThreadContent>({
    replies: [],
    summary: thread.summary ?? { replyCount: 0, unreadCount: 0 },
    status: 'loading',
  });
  const [attempt, setAttempt] = useState(0);

  function add(reply: ThreadMessage): void {
    setContent(known => {
      // One's own reply comes twice: as the answer to sending it, and live.
      if (known.replies.some(({ id }) => id === reply.id)) return known;
      const summary = { replyCount: known.summary.replyCount + 1, unreadCount: 0, lastReplyAt: reply.createdAt };
      return { ...known, replies: [...known.replies, reply], summary };
    });
    void threadService.markRead(thread.id);
  }

  const fail = useEffectEvent(onFailure);
  const addLive = useEffectEvent(add);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt asks the same again
  useEffect(() => {
    let isOpen = true;
    const leave = threadService.subscribe(thread.id, { onReply: reply => addLive(reply), onJoined: () => void load() });
    async function load() {
      const [replies, summary] = await Promise.all([
        threadService.listMessages(thread.id),
        threadService.getSummary(thread.id),
      ]);
      if (!isOpen) return;
      if (!replies.ok) fail(replies.message);
      setContent(known => {
        const loaded = replies.ok ? replies.data : [];
        const live = known.replies.filter(({ id }) => !loaded.some(reply => reply.id === id));
        return {
          replies: [...loaded, ...live].sort((one, other) => (one.createdAt < other.createdAt ? -1 : 1)),
          summary: summary.ok ? summary.data : known.summary,
          status: replies.ok ? 'ready' : 'failed',
        };
      });
      if (replies.ok) void threadService.markRead(thread.id);
    }
    void load();
    return () => {
      isOpen = false;
      leave();
    };
  }, [thread.id, attempt]);
  return { ...content, add, retry: () => setAttempt(count => count + 1) };
}
