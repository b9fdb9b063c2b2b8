import type { CompanionWindowType } from '#contract/exchanges/companionExchanges.ts';
import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

export interface SmallWindow {
  readonly type: CompanionWindowType;
  /** What it shows, if that is a conversation. */
  readonly conversationId?: string | undefined;
}

/** The small windows that the person sees at this moment. */
export const smallWindows = kept('smallWindows', () => createStore<ReadonlyMap<symbol, SmallWindow>>(new Map()));
