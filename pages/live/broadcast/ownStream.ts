import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** The id of the stream that this window sends, from when others can find it until it is over. */
export const ownStream = kept('ownStream', () => createStore<string | null>(null));
