import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Whether the screen that is about to be shown shall be recorded. */
export const recordingWish = kept('recordingWish', () => createStore(false));
