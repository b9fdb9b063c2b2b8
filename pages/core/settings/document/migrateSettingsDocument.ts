import { isRecord } from '../../values/isRecord.ts';
import type { SettingsDocument } from '../settingsDocument.ts';
import { normalizeSettingsDocument, SETTINGS_SCHEMA_VERSION } from './normalizeSettingsDocument.ts';

type StoredDocument = Readonly<Record<string, unknown>>;

const part = (document: StoredDocument, name: string) => (isRecord(document[name]) ? document[name] : {});

/**
 * What takes a document from the version that stands before it to the next. A version that only brought new settings
 * needs no step: the normaliser gives them their defaults.
 */
const SETTINGS_MIGRATIONS: Readonly<Record<number, (document: StoredDocument) => StoredDocument>> = {
  3: document => ({
    ...document,
    notificationSettings: { ...part(document, 'notificationSettings'), allowMentionsFromMutedScopes: true },
  }),
  7: document => ({
    ...document,
    appearanceSettings: { ...part(document, 'appearanceSettings'), themeMode: document.theme },
  }),
  10(document) {
    const appearance = part(document, 'appearanceSettings');
    const languageMode = appearance.language && typeof appearance.language === 'string' ? 'manual' : 'system';
    return { ...document, appearanceSettings: { ...appearance, languageMode } };
  },
  11: ({ firstLaunchSetup: _, ...document }) => document,
};

/** Brings a stored document of any version to this one. A version that never existed gives the defaults. */
export function migrateSettingsDocument(stored: StoredDocument): SettingsDocument {
  const { schemaVersion } = stored;
  const first = Number.isFinite(schemaVersion) ? (schemaVersion as number) : 0;
  if (first < SETTINGS_SCHEMA_VERSION && !(Number.isInteger(first) && first >= 0)) return normalizeSettingsDocument({});
  let document = stored;
  for (let version = first; version < SETTINGS_SCHEMA_VERSION; version++) {
    document = SETTINGS_MIGRATIONS[version]?.(document) ?? document;
  }
  return normalizeSettingsDocument(document);
}
