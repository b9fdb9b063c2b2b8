import { type KeyboardEvent, type RefObject, useEffect, useEffectEvent } from 'react';
import { readListStep } from '#shell/keyboard/windowKeys.ts';
import { arrowStop } from '#ui/layout/oneTabStop.ts';

interface ShownConversations {
  /** In their order, without headings. */
  readonly ids: readonly string[];
  readonly openId: string | undefined;
  onOpen(id: string): void;
}

/** The keys that lead through the channels of a community lead through these conversations while they are shown. */
export function useInboxKeys({ ids, openId, onOpen }: ShownConversations): void {
  const answer = useEffectEvent((event: globalThis.KeyboardEvent) => {
    const step = readListStep(event);
    if (!step) return;
    event.preventDefault();
    const at = openId === undefined ? -1 : ids.indexOf(openId);
    const next = ids[at < 0 ? 0 : at + step];
    if (next && !event.repeat) onOpen(next);
  });
  useEffect(() => {
    const listen = (event: globalThis.KeyboardEvent) => answer(event);
    window.addEventListener('keydown', listen, true);
    return () => window.removeEventListener('keydown', listen, true);
  }, []);
}

/** Leads from the search to what it has found: down to the first, and with Enter into it. */
export const goToFound = (found: RefObject<HTMLElement | null>) => (event: KeyboardEvent<HTMLInputElement>) => {
  const first = found.current?.querySelector<HTMLElement>(arrowStop);
  const isChosen = event.key === 'Enter' && event.currentTarget.value.trim() !== '';
  if (!first || !(isChosen || event.key === 'ArrowDown') || event.altKey) return;
  event.preventDefault();
  if (isChosen) first.click();
  else first.focus();
};
