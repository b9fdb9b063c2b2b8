import { useEffect, useEffectEvent } from 'react';
import { readCombination } from './keyCombination.ts';

/**
 * Ctrl + F, or Cmd + F, searches what is open; without an answer others may have one. Whatever lies above it keeps its
 * keys.
 */
export function useSearchKey(onSearch: (() => void) | undefined): void {
  const answer = useEffectEvent((event: KeyboardEvent) => {
    const { target } = event;
    if (!onSearch || event.defaultPrevented || !['Control+F', 'Meta+F'].includes(readCombination(event))) return;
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
