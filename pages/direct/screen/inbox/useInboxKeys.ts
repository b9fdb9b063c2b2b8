import { useEffect, useEffectEvent } from 'react';
import { followListSteps } from '#shell/keyboard/windowKeys.ts';

interface ShownConversations {
  /** In their order, without headings. */
  readonly ids: readonly string[];
  readonly openId: string | undefined;
  onOpen(id: string): void;
}

/** The keys that lead through the channels of a community lead through these conversations while they are shown. */
export function useInboxKeys({ ids, openId, onOpen }: ShownConversations): void {
  const go = useEffectEvent((step: 1 | -1) => {
    const at = openId === undefined ? -1 : ids.indexOf(openId);
    const next = ids[at < 0 ? 0 : at + step];
    if (next) onOpen(next);
    return true;
  });
  useEffect(() => followListSteps(step => go(step)), []);
}
