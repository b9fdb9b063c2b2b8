import { reuseKnown } from '../../state/changeRecords.ts';
import { createListeners } from '../../state/listeners.ts';
import { type AccountChoices, addChanges, listChoices, noChoices } from '../account/accountChoices.ts';
import { normalizeSettingsDocument } from '../document/normalizeSettingsDocument.ts';
import type { SettingsDocument } from '../settingsDocument.ts';
import type { PersistenceStatus } from './persistenceStatus.ts';
import {
  importOlderSettings,
  parseSettings,
  readAccountSettings,
  type SettingsState,
  type StoredSettings,
  setCorruptSettingsAside,
  settingsKey,
  storeSettings,
  withAccountContent,
} from './storedSettings.ts';

/** A new record for every sign-in, so that work for an earlier one can tell. */
export interface SettingsAccountOwner {
  readonly subjectId: string | null;
  readonly occurrenceKey: unknown;
}

/** What the store needs of the page: its own storage, and word of what other pages store there. */
export interface SettingsPage {
  getStorage(): Storage | null;
  onStorageChange(listener: (change: Pick<StorageEvent, 'key' | 'newValue'>) => void): void;
}

export type SettingsStore = ReturnType<typeof createSettingsStore>;

/** One page's document, in step with the storage that all pages share. */
export function createSettingsStore(page: SettingsPage, status: PersistenceStatus) {
  const listeners = createListeners<SettingsDocument>();
  /** What accounts had when they were last seen, also while the storage fails. */
  const accounts = new Map<string, SettingsState>();
  let state: SettingsState | undefined;
  let owner: SettingsAccountOwner = { subjectId: null, occurrenceKey: undefined };

  function read(): SettingsState {
    if (state) return state;
    state = freeze(load());
    page.onStorageChange(({ key, newValue }) => {
      const stored = key === settingsKey && newValue !== null && parseSettings(newValue);
      if (stored) follow(stored);
    });
    return state;
  }

  function load(): SettingsState {
    const defaults = { document: normalizeSettingsDocument({}), unsent: noChoices };
    const storage = page.getStorage();
    if (!storage) {
      status.report('local', 'unavailable', 'SETTINGS_STORAGE_UNAVAILABLE');
      return defaults;
    }
    try {
      const text = storage.getItem(settingsKey);
      const stored = text === null ? importOlderSettings(storage) : parseSettings(text);
      if (stored) {
        status.report('local', 'saved');
        if (stored.subjectId) accounts.set(stored.subjectId, stored);
        // Nobody sees an account's content before its owner has come.
        return stored.subjectId ? { document: withAccountContent(stored.document, {}), unsent: noChoices } : stored;
      }
      if (text !== null) {
        status.report('local', 'error', 'SETTINGS_STORAGE_CORRUPT');
        setCorruptSettingsAside(storage, text);
      }
    } catch {
      status.report('local', 'error', 'SETTINGS_STORAGE_READ_FAILED');
    }
    return defaults;
  }

  /** Takes over what another page has stored, but nothing that belongs to another account. */
  function follow(stored: StoredSettings): void {
    if (stored.subjectId) accounts.set(stored.subjectId, stored);
    const { document, unsent } = read();
    const isSameOwner = stored.subjectId === owner.subjectId;
    replace(isSameOwner ? stored : { document: withAccountContent(stored.document, document), unsent });
  }

  function save({ document, unsent }: SettingsState): boolean {
    const storage = page.getStorage();
    if (!storage) {
      status.report('local', 'unavailable', 'SETTINGS_STORAGE_UNAVAILABLE');
      return false;
    }
    try {
      storeSettings(storage, { document, unsent, subjectId: owner.subjectId });
    } catch {
      status.report('local', 'error', 'SETTINGS_STORAGE_WRITE_FAILED');
      return false;
    }
    status.report('local', 'saved');
    return true;
  }

  function replace(next: SettingsState): void {
    const before = state?.document;
    // What is read again mostly says what is known.
    state = freeze({ ...next, document: reuseKnown(before, next.document) });
    if (owner.subjectId) accounts.set(owner.subjectId, state);
    if (state.document !== before) listeners.tell(state.document);
  }

  /** The page goes on with the new document even when it can't be stored. */
  function writeSettingsDocument(next: SettingsState): void {
    save(next);
    replace(next);
  }

  /** What a change that the person makes leads to. */
  function changeTo(document: SettingsDocument): SettingsState {
    const { document: before, unsent } = read();
    const choices = addChanges(unsent, before, document);
    // Theme and language that nobody in particular chose stay with the device.
    return { document, unsent: owner.subjectId ? choices : { ...choices, appearanceSettings: {} } };
  }

  /** Begins anew for an account, or for nobody: what is still under way for the last one comes to nothing. */
  function begin(next: SettingsAccountOwner, state: SettingsState): void {
    owner = next;
    status.report('account', owner.subjectId ? 'idle' : 'not_applicable');
    writeSettingsDocument(state);
  }

  function findAccount(subjectId: string): SettingsState | undefined {
    const storage = page.getStorage();
    try {
      return accounts.get(subjectId) ?? (storage ? readAccountSettings(storage, subjectId) : undefined);
    } catch {
      status.report('local', 'error', 'SETTINGS_STORAGE_READ_FAILED');
      return undefined;
    }
  }

  return {
    subscribe: listeners.add,
    read,
    save,
    replace,
    writeSettingsDocument,
    changeTo,
    getOwner: () => owner,
    isCurrent: (candidate: SettingsAccountOwner) => candidate === owner,
    /** What was chosen before anybody had signed in, as in the first setup, becomes the choice of whoever does. */
    setOwner(subjectId: string | null, occurrenceKey: unknown): void {
      const isSameSignIn = !subjectId || occurrenceKey === undefined || occurrenceKey === owner.occurrenceKey;
      if (subjectId === owner.subjectId && isSameSignIn) return;
      const { document: current, unsent: chosen } = read();
      const account = subjectId ? findAccount(subjectId) : undefined;
      const next = { document: withAccountContent(current, account?.document), unsent: account?.unsent ?? noChoices };
      begin({ subjectId, occurrenceKey }, owner.subjectId ? next : withChoices(next, chosen));
    },
    /**
     * The defaults are the person's choice then, also where the account has something else. Whoever has gone through the
     * first setup doesn't begin with it again.
     */
    reset(): void {
      const { firstLaunchSetup, firstLaunchSetupCompleted } = read().document;
      const document = normalizeSettingsDocument({ firstLaunchSetup, firstLaunchSetupCompleted });
      begin({ ...owner }, { document, unsent: owner.subjectId ? listChoices(document) : noChoices });
    },
  };
}

const withChoices = ({ document, unsent }: SettingsState, chosen: AccountChoices): SettingsState => ({
  document: {
    ...document,
    notificationSettings: { ...document.notificationSettings, ...chosen.notificationSettings },
    translationSettings: { ...document.translationSettings, ...chosen.translationSettings },
  },
  unsent: {
    appearanceSettings: unsent.appearanceSettings,
    notificationSettings: { ...unsent.notificationSettings, ...chosen.notificationSettings },
    translationSettings: { ...unsent.translationSettings, ...chosen.translationSettings },
  },
});

/** Everybody shares the store's own document, so nobody may change it. */
function freeze<T>(value: T): T {
  if (typeof value !== 'object' || value === null || Object.isFrozen(value)) return value;
  for (const member of Object.values(value)) freeze(member);
  return Object.freeze(value);
}
