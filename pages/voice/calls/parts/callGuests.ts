import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

interface CallGuests {
  readonly callId: string | undefined;
  readonly chosen: readonly string[];
}

/** Whom the person wants in their call: they may close the list while somebody still has to accept. */
export const callGuests = kept('callGuests', () => createStore<CallGuests>({ callId: undefined, chosen: [] }));
