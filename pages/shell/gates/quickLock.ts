import { type Account, currentAccount } from '#account/session/currentAccount.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';

const storageKey = 'zuvan:quick-lock:v1';

/**
 * Whether the person has hidden their window until they give the password. It outlives a restart and doesn't concern
 * anybody else on this device.
 */
export function createQuickLock(account: ReadableStore<Account>, storage: PageStorage = localPageStorage) {
  const owner = createStore(storage.read(storageKey));
  const isLocked = deriveStore({ account, owner }, ({ account, owner }) => {
    return account.status === 'signedIn' && account.session.user.id === owner;
  });
  return {
    getSnapshot: isLocked.getSnapshot,
    subscribe: isLocked.subscribe,
    lock(): void {
      const now = account.getSnapshot();
      if (now.status !== 'signedIn') return;
      storage.write(storageKey, now.session.user.id);
      owner.set(now.session.user.id);
    },
    unlock(): void {
      storage.remove(storageKey);
      owner.set(null);
    },
    /** For what must rest meanwhile: begins it whenever the window is open, and ends it when it gets locked. */
    whileUnlocked(begin: () => () => void): () => void {
      let end = isLocked.getSnapshot() ? undefined : begin();
      const leave = isLocked.subscribe(locked => {
        if (locked === (end === undefined)) return;
        end?.();
        end = locked ? undefined : begin();
      });
      return () => {
        leave();
        end?.();
      };
    },
  };
}

export const quickLock = createQuickLock(currentAccount);
