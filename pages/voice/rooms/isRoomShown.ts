import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Whether a voice room is on screen. A voice channel may also be the way into a meeting, which has a chat of its own. */
export const isRoomShown = kept('isRoomShown', () => createStore(false));
