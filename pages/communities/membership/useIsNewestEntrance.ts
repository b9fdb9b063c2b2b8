import { useId, useLayoutEffect } from 'react';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

const openEntrances = kept('openEntrances', () => createStore<readonly string[]>([]));

/**
 * People stand before one community at a time: the one they came to last. Those before wait unseen, with all that was
 * typed there, until it is answered.
 */
export function useIsNewestEntrance(): boolean {
  const id = useId();
  const entrances = useShell().use(openEntrances);
  useLayoutEffect(() => {
    entrances.update(all => [...all, id]);
    return () => entrances.update(all => all.filter(one => one !== id));
  }, [entrances, id]);
  return useStoreValue(entrances, all => !all.includes(id) || all.at(-1) === id);
}
