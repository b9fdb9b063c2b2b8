import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore } from '#core/state/store.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { kept } from '../kernel/kept.ts';
import { walls } from './walls.ts';

const storageKey = 'zuvan:quick-lock:v1';

/**
 * Whether the person has hidden their window until they give the password. It outlives a restart and doesn't concern
 * anybody else on this device.
 */
export function createQuickLock(userId: string, storage: PageStorage = localPageStorage) {
  const owner = createStore(storage.read(storageKey));
  const isLocked = deriveStore({ owner }, ({ owner }) => owner === userId);
  /** What comes from outside would open below the demand for an update, which nobody can put away. */
  const isClosed = deriveStore({ isLocked, update: walls.update }, closed => closed.isLocked || closed.update);
  return {
    getSnapshot: isLocked.getSnapshot,
    subscribe: isLocked.subscribe,
    lock(): void {
      storage.write(storageKey, userId);
      owner.set(userId);
    },
    unlock(): void {
      storage.remove(storageKey);
      owner.set(null);
    },
    /** For what must rest meanwhile: begins it whenever the window is open, and ends it when it gets locked. */
    whileUnlocked(begin: () => () => void): () => void {
      let end = isClosed.getSnapshot() ? undefined : begin();
      const leave = isClosed.subscribe(closed => {
        if (closed === (end === undefined)) return;
        end?.();
        end = closed ? undefined : begin();
      });
      return () => {
        leave();
        end?.();
      };
    },
  };
}

/** For whoever has just proved who they are: the lock of a session that has ended would ask them once more. */
export const forgetQuickLock = () => localPageStorage.remove(storageKey);

export const quickLock = kept('quickLock', ({ userId }) => createQuickLock(userId));
