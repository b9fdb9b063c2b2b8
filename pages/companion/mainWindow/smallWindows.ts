import type { CompanionWindowType } from '#contract/exchanges/companionExchanges.ts';
import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** The small windows that the person sees at this moment. */
export const smallWindows = kept('smallWindows', () =>
  createStore<ReadonlyMap<symbol, CompanionWindowType>>(new Map()),
);
