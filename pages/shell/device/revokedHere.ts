import { createStore, type ReadableStore } from '#core/state/store.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';

const storageKey = 'zuvan:session-revoked:v1';
const known = createStore(localPageStorage.read(storageKey) !== null);

/**
 * Somebody has ended the session of this computer from another one. Whoever comes back to it reads so until somebody
 * signs in, also after a restart: by then the computer has mostly been switched off.
 */
export const revokedHere: ReadableStore<boolean> & { set(isRevoked: boolean): void } = {
  getSnapshot: known.getSnapshot,
  subscribe: known.subscribe,
  set(isRevoked) {
    if (isRevoked) localPageStorage.write(storageKey, new Date().toISOString());
    else localPageStorage.remove(storageKey);
    known.set(isRevoked);
  },
};
