import { type RefObject, useLayoutEffect, useRef } from 'react';
import { type LiveDiscoveryRestoreState, takeLiveDiscoveryRestore } from '../../watch/watchMemory.ts';
import { everything, type LiveNowResults, type LiveNowResultsStore } from './createLiveNowResults.ts';

/** Brings whoever comes back from a stream to where they left the others, and everybody else to the beginning. */
export function useReturn(
  store: LiveNowResultsStore,
  { isLoading }: LiveNowResults,
  view: RefObject<HTMLElement | null>,
  onReturn: (left: LiveDiscoveryRestoreState) => void,
): void {
  // It can be taken once, while effects may run twice and a drawing may be thrown away.
  const left = useRef<{ readonly state: LiveDiscoveryRestoreState | null }>(undefined);
  const hasArrived = useRef(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the beginning counts
  useLayoutEffect(() => {
    if (left.current) return;
    const state = takeLiveDiscoveryRestore();
    left.current = { state };
    if (state) onReturn(state);
    if (state && store.getSnapshot().items.length) return void store.refresh();
    const { query: search = '', categoryFilter: category = null, filter } = state ?? {};
    void store.begin({ ...everything, search, category, followingOnly: filter === 'following' });
  }, [store]);

  // After a reload the place is there only once the streams are.
  useLayoutEffect(() => {
    if (store.getSnapshot().isLoading || isLoading || hasArrived.current) return;
    hasArrived.current = true;
    view.current!.scrollTop = left.current?.state?.scrollTop ?? 0;
  }, [store, isLoading, view]);
}
