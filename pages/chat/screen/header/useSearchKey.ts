import { useEffect, useEffectEvent } from 'react';
import { readCombination } from '#shell/keyboard/keyCombination.ts';

/** Ctrl + F, or Cmd + F, searches what is open. Whatever lies above the channel keeps its keys. */
export function useSearchKey(onSearch: () => void): void {
  const answer = useEffectEvent((event: KeyboardEvent) => {
    const { target } = event;
    if (event.defaultPrevented || !['Control+F', 'Meta+F'].includes(readCombination(event))) return;
    if (target instanceof Element && target.closest('[role="dialog"], [role="alertdialog"], [role="menu"]')) return;
    event.preventDefault();
    onSearch();
  });
  useEffect(() => {
    const listen = (event: KeyboardEvent) => answer(event);
    window.addEventListener('keydown', listen);
    return () => window.removeEventListener('keydown', listen);
  }, []);
}
