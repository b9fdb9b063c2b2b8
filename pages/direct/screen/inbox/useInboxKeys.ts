import { useEffect, useEffectEvent } from 'react';
import { readListStep } from '#shell/keyboard/windowKeys.ts';

interface ShownConversations {
  /** In their order, without headings. */
  readonly ids: readonly string[];
  readonly openId: string | undefined;
  onOpen(id: string): void;
}

/** The keys that lead through the channels of a community lead through these conversations while they are shown. */
export function useInboxKeys({ ids, openId, onOpen }: ShownConversations): void {
  const answer = useEffectEvent((event: KeyboardEvent) => {
    const step = readListStep(event);
    if (!step) return;
    event.preventDefault();
    const at = openId === undefined ? -1 : ids.indexOf(openId);
    const next = ids[at < 0 ? 0 : at + step];
    if (next && !event.repeat) onOpen(next);
  });
  useEffect(() => {
    const listen = (event: KeyboardEvent) => answer(event);
    window.addEventListener('keydown', listen, true);
    return () => window.removeEventListener('keydown', listen, true);
  }, []);
}
