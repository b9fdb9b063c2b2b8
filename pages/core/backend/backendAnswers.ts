import { createListeners } from '../state/listeners.ts';

/** Tells of each answer that this page gets from the backend: whoever is answered has a connection. */
export const backendAnswers = createListeners<void>();
