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

export interface LocalDataMigrationStatus {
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

export declare const localDataMigrationService: LocalDataMigrationService;
