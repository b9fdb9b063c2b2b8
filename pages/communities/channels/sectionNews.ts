import { createListeners } from '#core/state/listeners.ts';

/** Tells the id of a station or podcast whose sections somebody has changed on this device. */
export const sectionNews = createListeners<string>();
