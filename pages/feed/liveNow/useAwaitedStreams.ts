import { useEffect, useState } from 'react';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { homeLiveNow } from './createLiveNow.ts';

/** In milliseconds: the posts don't wait longer for what stands above them. */
const patience = 400;
const noStreams = createStore({ isKnown: true });

/** Whether streams may still appear above the posts, and push down what somebody is about to press. */
export function useAwaitedStreams(): boolean {
  const isKnown = useStoreValue(useShell().use(homeLiveNow) ?? noStreams, state => state.isKnown);
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setOver, patience, true);
    return () => clearTimeout(timer);
  }, []);
  return !isKnown && !isOver;
}
