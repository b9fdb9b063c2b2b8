/*
 * Keeps how saving to the page's storage and to the account stands, along with the latest error,
 * in one frozen snapshot that subscribers can follow.
 */
import { createStore, type ReadableStore } from '../../state/store.ts';
import type { SettingsPersistenceStatus } from '../settingsService.ts';

interface States extends Pick<SettingsPersistenceStatus, 'local' | 'account'> {
  /** Only its errors are kept. */
  device: null;
}

export interface PersistenceStatus extends ReadableStore<SettingsPersistenceStatus> {
  /** Without a code the scope is well again, and what was wrong with it forgotten. */
  report<Scope extends keyof States>(scope: Scope, state: States[Scope], code?: string): void;
}

export function createPersistenceStatus(): PersistenceStatus {
  const { update, getSnapshot, subscribe } = createStore<SettingsPersistenceStatus>(
    Object.freeze({ revision: 0, local: 'memory_only', account: 'not_applicable', error: null }),
  );
  return {
    getSnapshot,
    subscribe,
    report: (scope, state, code) =>
      update(current => {
        // Only a report of the same scope clears an error: after a failure of 'device', a good
        // report for 'local' leaves it standing.
        const error = code ? { scope, code } : current.error?.scope === scope ? null : current.error;
        // A null state spreads nothing, so 'device' never becomes a key of the snapshot.
        const next = { ...current, ...(state && { [scope]: state }), error, revision: current.revision + 1 };
        // The raised revision is left out of the comparison; otherwise a repeated 'saved' would
        // count as news.
        return isSame(next, current) ? current : Object.freeze(next);
      }),
  };
}

const isSame = (a: SettingsPersistenceStatus, b: SettingsPersistenceStatus) =>
  a.local === b.local &&
  a.account === b.account &&
  a.error?.scope === b.error?.scope &&
  a.error?.code === b.error?.code;
