import { loggingService } from '../logging/loggingService.ts';
import { browserStorage, localPageStorage } from '../storage/pageStorage.ts';
import { isRecord } from '../values/isRecord.ts';
import { parseDate } from '../values/parseDate.ts';
import { SETTINGS_SCHEMA_VERSION } from './document/normalizeSettingsDocument.ts';
import { countBackups, putAside } from './migration/putAside.ts';
import { checkRemoteConfig, repairDrafts } from './migration/repairs.ts';
import { type SettingsService, settingsService } from './settingsService.ts';

export type LocalDataScope = 'manifest' | 'settings' | 'drafts' | 'cache';

export interface LocalDataMigrationResult {
  ok: boolean;
  fromVersion: number;
  toVersion: number;
  migratedScopes: LocalDataScope[];
  /** What could not be repaired and starts again from its defaults. */
  resetScopes: LocalDataScope[];
  backupKeys: string[];
}

interface LocalDataMigrationStatus {
  storageAvailable: boolean;
  manifestSchemaVersion: number;
  settingsSchemaVersion: number;
  lastMigratedAt: string | null;
  lastMigrationOk: boolean | null;
  retainedBackupCount: number;
}

export interface LocalDataMigrationService {
  getCurrentSchemaVersion(): number;
  migrateOnStartup(): LocalDataMigrationResult;
  getStatus(): LocalDataMigrationStatus;
}

/** What one run works on and tells of. */
interface Run {
  readonly storage: Storage;
  readonly result: LocalDataMigrationResult;
}

const LOCAL_DATA_SCHEMA_VERSION = 2;
const manifestKey = 'zuvan:local-data-schema:v2';

/** Repairs what earlier versions left in the page's storage, before anything reads it. */
export function createLocalDataMigrationService(
  settings: Pick<SettingsService, 'getSettings'>,
): LocalDataMigrationService {
  /** What takes the data from the version that is its place in the list to the next. */
  const LOCAL_DATA_MIGRATIONS: readonly ((run: Run) => void)[] = [
    run => {
      // Reading them is what migrates them.
      settings.getSettings();
      run.result.migratedScopes.push('settings');
      repair(run, 'drafts', 'zuvan.messageDrafts.v1', repairDrafts);
    },
    run => {
      repair(run, 'cache', 'zuvan.remoteConfig.v1', checkRemoteConfig);
      for (const name of ['image-cache', 'message-cache', 'remote-config']) run.storage.removeItem(`zuvan:${name}:v0`);
    },
  ];

  function migrate(run: Run): boolean {
    const { result } = run;
    try {
      result.fromVersion = readManifestVersion(run);
      let version = result.fromVersion > LOCAL_DATA_SCHEMA_VERSION ? 0 : result.fromVersion;
      for (let step = LOCAL_DATA_MIGRATIONS[version]; step; step = LOCAL_DATA_MIGRATIONS[version]) {
        step(run);
        version += 1;
      }
      return version === LOCAL_DATA_SCHEMA_VERSION;
    } catch (error) {
      loggingService.logError('Local data could not be migrated.', { error }, 'local-data');
      result.resetScopes.push('manifest');
      return false;
    }
  }

  return {
    getCurrentSchemaVersion: () => LOCAL_DATA_SCHEMA_VERSION,
    migrateOnStartup() {
      const result: LocalDataMigrationResult = {
        ok: true,
        fromVersion: LOCAL_DATA_SCHEMA_VERSION,
        toVersion: LOCAL_DATA_SCHEMA_VERSION,
        migratedScopes: [],
        resetScopes: [],
        backupKeys: [],
      };
      const storage = browserStorage('localStorage');
      if (!storage) return result;
      const ok = migrate({ storage, result });
      const manifest = { schemaVersion: LOCAL_DATA_SCHEMA_VERSION, migratedAt: new Date().toISOString(), ok };
      return { ...result, ok: localPageStorage.writeJson(manifestKey, manifest) && ok };
    },
    getStatus() {
      const storage = browserStorage('localStorage');
      const text = localPageStorage.read(manifestKey);
      const manifest = localPageStorage.readJson(manifestKey);
      const { schemaVersion, migratedAt, ok } = isRecord(manifest) ? manifest : {};
      return {
        storageAvailable: storage !== null,
        manifestSchemaVersion: storage ? toNumber(schemaVersion) : LOCAL_DATA_SCHEMA_VERSION,
        settingsSchemaVersion: SETTINGS_SCHEMA_VERSION,
        lastMigratedAt: parseDate(migratedAt) ? (migratedAt as string) : null,
        lastMigrationOk: text !== null && manifest === undefined ? false : typeof ok === 'boolean' ? ok : null,
        retainedBackupCount: storage ? countBackups(storage) : 0,
      };
    },
  };
}

export const localDataMigrationService = createLocalDataMigrationService(settingsService);

const toNumber = (value: unknown) => (typeof value === 'number' ? value : 0);

function readManifestVersion(run: Run): number {
  const text = run.storage.getItem(manifestKey);
  if (text === null) return 0;
  const manifest = localPageStorage.readJson(manifestKey);
  const version = isRecord(manifest) && Number.isInteger(manifest.schemaVersion) ? toNumber(manifest.schemaVersion) : 0;
  if (manifest === undefined || version > LOCAL_DATA_SCHEMA_VERSION) putAside(run, 'manifest', manifestKey);
  return version;
}

/** The repair answers the text to keep, or raises an error for one that nobody can read: its owner starts anew. */
function repair(run: Run, scope: LocalDataScope, key: string, mend: (text: string) => string): void {
  const text = run.storage.getItem(key);
  try {
    const mended = text === null ? null : mend(text);
    if (mended !== null && mended !== text) run.storage.setItem(key, mended);
    run.result.migratedScopes.push(scope);
  } catch {
    putAside(run, scope, key);
  }
}
