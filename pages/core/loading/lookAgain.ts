import { createListeners } from '../state/listeners.ts';

/** Tells that people have just been asked to look whether something was done: what they see has to be true then. */
export const lookAgain = createListeners<void>();
