import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Where the person sees whom they call, and reads how the call stands. Elsewhere a card above the window says it. */
export const outgoingPlace = kept('outgoingPlace', () => createStore<HTMLElement | null>(null));
