import { useEffect, useRef } from 'react';
import type { WorkspaceMessage } from '#shell/communities/workspaceMessage.ts';

export interface HistoryPaging {
  /** Undefined where there is nothing further. */
  readonly onReachStart?: (() => Promise<void>) | undefined;
  readonly onReachEnd?: (() => Promise<void>) | undefined;
}

/** So many pixels before an end of what is at hand, more is asked for: enough for a reader in a hurry. */
const reach = 3_000;

/** Loads further messages before the reader comes to an end of those at hand. Tell it how much lies out of view. */
export function useHistoryPaging(messages: readonly WorkspaceMessage[], { onReachStart, onReachEnd }: HistoryPaging) {
  const latest = useRef({ messages, onReachStart, onReachEnd });
  useEffect(() => {
    latest.current = { messages, onReachStart, onReachEnd };
  });
  const hidden = useRef({ above: 0, below: 0 });
  const isLoading = useRef(false);

  async function load(): Promise<void> {
    const { messages: before, onReachStart, onReachEnd } = latest.current;
    const { above, below } = hidden.current;
    const next = above < reach && onReachStart ? onReachStart : below < reach ? onReachEnd : undefined;
    if (isLoading.current || !next) return;
    isLoading.current = true;
    await next();
    isLoading.current = false;
    // Nothing new means that it failed: then it waits for the reader to move.
    requestAnimationFrame(() => latest.current.messages !== before && void load());
  }

  return (next: { above: number; below: number }) => {
    hidden.current = next;
    void load();
  };
}
