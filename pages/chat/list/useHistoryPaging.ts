import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';

export interface HistoryPaging {
  /** Undefined where there is nothing further. */
  readonly onReachStart?: (() => Promise<void>) | undefined;
  readonly onReachEnd?: (() => Promise<void>) | undefined;
}

/** So many pixels before an end of what is at hand, more is asked for: enough for a reader in a hurry. */
const reach = 3_000;
/** A search that finds little goes on through the past, but not for ever. */
const mostSearchedPages = 10;

/**
 * Loads further messages before the reader comes to an end of those at hand. `follow` is to be told how much of the
 * list is out of view, `goOn` that the reader wants to see more of a search.
 */
export function useHistoryPaging(
  messages: readonly WorkspaceMessage[],
  { query, isEmpty }: { query: string; isEmpty: boolean },
  { onReachStart, onReachEnd }: HistoryPaging,
) {
  const hidden = useRef({ above: 0, below: 0 });
  const isLoading = useRef(false);
  const [searched, setSearched] = useState({ query, pages: 0 });
  if (searched.query !== query) setSearched({ query, pages: 0 });
  const mayGoBack = onReachStart !== undefined && (!query || searched.pages < mostSearchedPages);

  const load = useEffectEvent(async () => {
    const { above, below } = isEmpty ? { above: 0, below: 0 } : hidden.current;
    const isNearStart = mayGoBack && above < reach;
    const next = isNearStart ? onReachStart : below < reach ? onReachEnd : undefined;
    if (isLoading.current || !next) return;
    isLoading.current = true;
    await next();
    isLoading.current = false;
    if (isNearStart && query) setSearched({ query, pages: searched.pages + 1 });
  });
  // After each page the reader may still be near its end, above all when few of its messages fit a search. Nothing new
  // means that it failed: then the next movement tries again.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when there are others to look at
  useEffect(() => {
    const frame = requestAnimationFrame(() => void load());
    return () => cancelAnimationFrame(frame);
  }, [messages, searched]);

  return {
    follow(next: { above: number; below: number }): void {
      hidden.current = next;
      void load();
    },
    /** More may be found. */
    isSearching: query !== '' && mayGoBack,
    goOn: () => setSearched({ query, pages: 0 }),
  };
}
