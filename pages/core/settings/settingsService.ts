/*
 * Builds the page's settings service from a store that holds the document, a persistence status
 * that collects failures, and a sync for the account's row. A settings update merges its part into
 * the current document, normalizes the whole, and lets the store save and publish it. The
 * account's row is then written in the background if a synced part differs, and notification
 * changes also go to the desktop host. The first setup works directly on the store, and the
 * opening place keeps its requests apart from the document. The store loads the document on the
 * first read.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { getSupabaseClient } from '../backend/supabaseClient.ts';
import { bridge } from '../bridge/bridge.ts';
import type { ReadableStore } from '../state/store.ts';
import { browserStorage } from '../storage/pageStorage.ts';
import type { ServiceResult } from '../values/serviceResult.ts';
import { createAccountSettingsSync } from './account/accountSettingsSync.ts';
import { normalizeSettingsDocument, splitNotificationSettings } from './document/normalizeSettingsDocument.ts';
import { withAppearance } from './document/withAppearance.ts';
import type { FirstLaunchStepId } from './firstLaunchPlan.ts';
import type { FirstLaunchSetupState } from './firstLaunchState.ts';
import type {
  AccessibilitySettings,
  AppearanceSettings,
  NotificationSettings,
  ProfileSettings,
  SettingsDocument,
  TranslationSettings,
} from './settingsDocument.ts';
import type { SettingsSection } from './settingsSections.ts';
import { createFirstLaunchSetup } from './store/firstLaunchSetup.ts';
import { openingPlace } from './store/openingPlace.ts';
import { createPersistenceStatus } from './store/persistenceStatus.ts';
import { createSettingsStore, type SettingsPage } from './store/settingsStore.ts';

export interface SettingsPersistenceStatus {
  /**
   * Goes up by one when a report changes a state or the error; a repeated report leaves it alone.
   */
  readonly revision: number;
  /**
   * Stays 'memory_only' until the document is first loaded or saved.
   */
  readonly local: 'memory_only' | 'saved' | 'unavailable' | 'error';
  readonly account: 'not_applicable' | 'idle' | 'pending' | 'saved' | 'failed';
  /**
   * Holds one error for all scopes, so a newer one takes the place of an older one from elsewhere.
   */
  readonly error: { readonly scope: 'local' | 'account' | 'device'; readonly code: string } | null;
}

export type SettingsFocus = 'voice-microphone' | 'voice-output' | 'legal-cases' | 'ai-translation';

/**
 * The page's one settings document. Nobody can change the documents it answers; each change makes a new one. Nothing here
 * raises: failures stand in the persistence status.
 */
export interface SettingsService extends ReadableStore<SettingsDocument> {
  getSettings(): SettingsDocument;
  getPersistenceStatus(): SettingsPersistenceStatus;
  subscribePersistence(listener: (status: SettingsPersistenceStatus) => void): () => void;

  getDefaultSettings(): SettingsDocument;
  updateSettings(changes: Partial<SettingsDocument>): SettingsDocument;
  updateNotificationSettings(
    changes: Partial<Omit<NotificationSettings, 'quietHours'>> & {
      quietHours?: Partial<NotificationSettings['quietHours']>;
    },
  ): SettingsDocument;
  updateTranslationSettings(changes: Partial<TranslationSettings>): SettingsDocument;
  updateProfileSettings(changes: Partial<ProfileSettings>): SettingsDocument;
  updateAccessibilitySettings(changes: Partial<AccessibilitySettings>): SettingsDocument;
  updateAppearanceSettings(changes: Partial<AppearanceSettings>): SettingsDocument;
  getAppearanceStudioDefaults(): {
    appearanceSettings: Pick<AppearanceSettings, 'themeMode' | 'density'>;
    accessibilitySettings: AccessibilitySettings;
  };
  resetAppearanceStudio(): SettingsDocument;
  resetSettings(): SettingsDocument;

  /** The occurrence key tells two sign-ins of one account apart. */
  setAccountOwner(subjectId: string | null, occurrenceKey?: unknown): SettingsDocument;
  hydrateAccountSettings(): Promise<ServiceResult<SettingsDocument>>;
  syncAccountSettings(): Promise<ServiceResult<SettingsDocument>>;

  getFirstLaunchSetupState(): FirstLaunchSetupState;
  updateFirstLaunchSetupState(changes: Partial<FirstLaunchSetupState>): SettingsDocument;
  skipFirstLaunchSetupStep(id: FirstLaunchStepId): SettingsDocument;
  completeFirstLaunchSetup(): { ok: boolean; settings: SettingsDocument };
  resetFirstLaunchSetup(): SettingsDocument;

  /** Where the settings screens open next; consuming a request removes it. */
  requestInitialSection(section: SettingsSection): boolean;
  consumeInitialSection(): SettingsSection;
  requestInitialFocus(focus: SettingsFocus): boolean;
  consumeInitialFocus(): SettingsFocus | null;
}

interface Surroundings extends SettingsPage {
  getClient(): SupabaseClient | null;
}

export function createSettingsService({ getClient, ...page }: Surroundings): SettingsService {
  const status = createPersistenceStatus();
  const store = createSettingsStore(page, status);
  const account = createAccountSettingsSync(store, status, getClient);
  // Counts the pushes to the host, so that a late answer can be told from the latest one.
  let latestPush = 0;

  const getSettings = () => store.read().document;

  /** Writes the document, and the account's row too when something of the account's may have changed. */
  function change(changes: Partial<SettingsDocument>): SettingsDocument {
    // Taken before the write, because the store answers the new document afterwards and there
    // would be nothing left to compare with.
    const document = getSettings();
    // The merge goes one level deep: a part given in the changes replaces the whole part. That is
    // why the update methods spread the current part in first.
    const next = normalizeSettingsDocument({ ...document, ...changes });
    store.writeSettingsDocument(store.changeTo(next));
    // Compares by content, as normalizing may give equal parts new objects. Changing only the
    // accessibility settings starts no account write, since they aren't among the synced parts.
    if (!isSame(listSynced(next), listSynced(document))) void account.writeAccountSettings();
    return next;
  }

  async function pushToDevice(document: SettingsDocument): Promise<void> {
    // Without a desktop host there is nothing to push, and the status stays as it is.
    const settings = bridge()?.settings;
    if (!settings) return;
    latestPush += 1;
    const push = latestPush;
    const { device } = splitNotificationSettings(document.notificationSettings);
    // The inner async function also turns an error thrown directly by the call into a rejection,
    // so one catch covers both. An answer that isn't ok counts as a refusal too.
    const isTaken = await (async () => (await settings.set(device)).ok)().catch(() => false);
    // If push 1 answers after push 2 has begun, 1 no longer equals 2 and its outcome is dropped;
    // otherwise an old failure could cover a newer success.
    if (push !== latestPush) return;
    status.report('device', null, isTaken ? undefined : 'SETTINGS_DEVICE_WRITE_FAILED');
  }

  return {
    getSettings,
    getSnapshot: getSettings,
    subscribe: store.subscribe,
    getPersistenceStatus: status.getSnapshot,
    subscribePersistence: status.subscribe,

    getDefaultSettings: () => normalizeSettingsDocument({}),
    updateSettings: change,
    updateNotificationSettings(changes) {
      const { notificationSettings } = getSettings();
      // Quiet hours are nested and need a merge of their own: enabling them alone keeps the start
      // at '22:00' and the end at '07:00'. In the next line they come last, so that the partial
      // ones in the changes don't win.
      const quietHours = { ...notificationSettings.quietHours, ...changes.quietHours };
      const document = change({ notificationSettings: { ...notificationSettings, ...changes, quietHours } });
      void pushToDevice(document);
      return document;
    },
    updateTranslationSettings: changes =>
      change({ translationSettings: { ...getSettings().translationSettings, ...changes } }),
    updateProfileSettings: changes => change({ profileSettings: { ...getSettings().profileSettings, ...changes } }),
    updateAccessibilitySettings: changes =>
      change({ accessibilitySettings: { ...getSettings().accessibilitySettings, ...changes } }),
    // A language chosen without a mode switches to manual. The mode stands before the spread, so a
    // caller that passes 'system' along with the language keeps it.
    updateAppearanceSettings: changes =>
      change(withAppearance(getSettings(), changes.language ? { languageMode: 'manual', ...changes } : changes)),

    getAppearanceStudioDefaults,
    // Only theme mode and density are handed over from the appearance defaults, while the
    // accessibility settings are replaced as a whole.
    resetAppearanceStudio() {
      const { appearanceSettings, accessibilitySettings } = getAppearanceStudioDefaults();
      return change({ ...withAppearance(getSettings(), appearanceSettings), accessibilitySettings });
    },
    resetSettings() {
      // Gives the owner a new record even for the same account, so work still under way for the
      // time before the reset can tell that it is outdated.
      store.reset();
      status.report('device', null);
      // Skips the comparison that other changes make: the defaults count as the person's choice,
      // and the account may hold something else even if this page's document barely changed.
      void account.writeAccountSettings();
      return getSettings();
    },

    setAccountOwner(subjectId, occurrenceKey) {
      // An empty or blank id counts as nobody. With the same id, a different occurrence key still
      // begins a new sign-in.
      store.setOwner(subjectId?.trim() ? subjectId : null, occurrenceKey);
      return getSettings();
    },
    hydrateAccountSettings: account.hydrate,
    syncAccountSettings: account.writeAccountSettings,

    ...createFirstLaunchSetup(store),
    ...openingPlace,
  };
}

export const settingsService = createSettingsService({
  getClient: getSupabaseClient,
  getStorage: () => browserStorage('localStorage'),
  // Browsers send this event to the other pages of the origin, not to the one that wrote. The
  // optional call lets the module load where there is no global event target.
  onStorageChange: listener => globalThis.addEventListener?.('storage', listener),
});

function getAppearanceStudioDefaults() {
  const { appearanceSettings, accessibilitySettings } = normalizeSettingsDocument({});
  const { themeMode, density } = appearanceSettings;
  return { appearanceSettings: { themeMode, density }, accessibilitySettings };
}

/**
 * Picks what decides whether the account's row is written; the device's half of the notifications
 * is left out, so switching the tray badge writes no row. The shared service above is created
 * before this constant exists, which works because it is used only once a setting changes.
 */
const listSynced = ({ appearanceSettings, notificationSettings, translationSettings }: SettingsDocument) => [
  appearanceSettings,
  splitNotificationSettings(notificationSettings).synced,
  translationSettings,
];

/**
 * The order of keys counts here, so both sides should come from the same normalizing; a different
 * order would pass for a change.
 */
const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);
