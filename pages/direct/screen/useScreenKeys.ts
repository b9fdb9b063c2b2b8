import { type RefObject, useEffect } from 'react';
import { preloadLater } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { toLatin } from '#shell/keyboard/keyCombination.ts';
import { shortcutService } from '#shell/keyboard/shortcutService.ts';
import { useSearchKey } from '#shell/keyboard/useSearchKey.ts';

const loadSwitcher = async () => (await import('./switcher/DmQuickSwitcher.tsx')).DmQuickSwitcher;

/**
 * The keys of this screen: K leads to another chat, F into the search, N to somebody new, each with Ctrl or Cmd. Whatever
 * lies above the screen holds the focus, and keeps its keys.
 */
export function useScreenKeys(search: RefObject<HTMLElement | null>): void {
  const { dialogs, navigation } = useShell();
  // Whoever types on at once types into it, and not into a message.
  useEffect(() => preloadLater([loadSwitcher]), []);
  useSearchKey(() => search.current?.focus());
  useEffect(() => {
    const answers: Record<string, () => void> = {
      k: () => dialogs.open(loadSwitcher, {}),
      n: () => void navigation.open({ view: 'friends', isToWrite: true }),
    };
    function onKeyDown(event: globalThis.KeyboardEvent) {
      const { target, ctrlKey, metaKey, altKey, shiftKey, repeat } = event;
      const key = toLatin(event).toLowerCase();
      const answer = answers[key];
      if (!answer || !(ctrlKey || metaKey) || altKey || shiftKey) return;
      if (target instanceof Element && target.closest('[role="dialog"], [role="alertdialog"], [role="menu"]')) return;
      // Whoever writes gets what this key opens everywhere.
      if (key === 'k' && shortcutService.isEditableTarget(target)) return;
      event.preventDefault();
      if (!repeat) answer();
    }
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, [dialogs, navigation]);
}
