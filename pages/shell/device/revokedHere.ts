import { createStore } from '#core/state/store.ts';

/**
 * Somebody has ended the session of this computer from another one. Whoever comes back to it reads so until somebody
 * signs in.
 */
export const revokedHere = createStore(false);
