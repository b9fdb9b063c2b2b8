import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** The person's own stream that ended last, until they have seen to its recording or let it be. */
export const endedBroadcast = kept('endedBroadcast', () => createStore<string | null>(null));
