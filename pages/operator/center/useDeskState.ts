import { use } from 'react';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { DeskFrameContext } from './frame/deskFrame.ts';

/** By the id of the desk. */
export const deskStates = kept('deskStates', () => createStore<Readonly<Record<string, object | undefined>>>({}));

/**
 * What somebody looks at in a desk. They find it again when they come back from a place to which the desk has led them;
 * whoever chooses the desk anew begins with `first`.
 */
export function useDeskState<State extends object>(first: State) {
  const states = useShell().use(deskStates);
  const { desk } = use(DeskFrameContext);
  const state = { ...first, ...useStoreValue(states, all => all[desk]) };
  const change = (changes: Partial<State>) => states.update(all => ({ ...all, [desk]: { ...all[desk], ...changes } }));
  return [state, change] as const;
}
