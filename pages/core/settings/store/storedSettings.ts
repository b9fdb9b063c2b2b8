import { isRecord } from '../../values/isRecord.ts';
import { type AccountChoices, noChoices } from '../account/accountChoices.ts';
import { migrateSettingsDocument } from '../document/migrateSettingsDocument.ts';
import { normalizeSettingsDocument, splitNotificationSettings } from '../document/normalizeSettingsDocument.ts';
import type { SettingsDocument } from '../settingsDocument.ts';

export interface SettingsState {
  readonly document: SettingsDocument;
  /** What the owner has chosen here and the account hasn't got yet. */
  readonly unsent: AccountChoices;
}

export interface StoredSettings extends SettingsState {
  readonly subjectId: string | null;
}

export const settingsKey = 'zuvan-settings';
const accountKey = (subjectId: string) => `zuvan:settings:account:v1:${encodeURIComponent(subjectId)}`;

const olderKeys = [
  ['zuvan:theme', 'zuvan-theme'],
  ['zuvan:first-launch-completed', 'zuvan-first-launch-completed'],
];

/** The document, but with the account's content of another one. */
export function withAccountContent(document: SettingsDocument, account: unknown): SettingsDocument {
  const { notificationSettings, translationSettings, profileSettings } = normalizeSettingsDocument(account);
  const { synced } = splitNotificationSettings(notificationSettings);
  return {
    ...document,
    notificationSettings: { ...document.notificationSettings, ...synced },
    translationSettings,
    profileSettings,
  };
}

/** Raises an error when the storage does. */
export function storeSettings(storage: Storage, { document, unsent, subjectId }: StoredSettings): void {
  const pending = { translationSettingsPending: Object.keys(unsent.translationSettings).length > 0, unsent };
  storage.setItem(settingsKey, JSON.stringify({ ...document, accountOwnerSubject: subjectId, ...pending }));
  if (!subjectId) return;
  const { profileSettings, notificationSettings, translationSettings } = document;
  const { synced } = splitNotificationSettings(notificationSettings);
  const settings = { profileSettings, notificationSettings: synced, translationSettings };
  storage.setItem(accountKey(subjectId), JSON.stringify({ subjectId, settings, ...pending }));
}

/** Undefined for a text that no version has written. */
export function parseSettings(text: string): StoredSettings | undefined {
  const value = parseJson(text) ?? undefined;
  if (value === undefined) return undefined;
  const { accountOwnerSubject, translationSettingsPending, unsent, ...stored } = isRecord(value) ? value : {};
  const document = migrateSettingsDocument(stored);
  return {
    document,
    subjectId: typeof accountOwnerSubject === 'string' ? accountOwnerSubject : null,
    unsent: readUnsent(unsent, translationSettingsPending, document),
  };
}

/** Raises an error when the storage does. */
export function readAccountSettings(storage: Storage, subjectId: string): SettingsState | undefined {
  const value = parseJson(storage.getItem(accountKey(subjectId)) ?? '');
  if (!isRecord(value) || value.subjectId !== subjectId || !isRecord(value.settings)) return undefined;
  const document = normalizeSettingsDocument(value.settings);
  return { document, unsent: readUnsent(value.unsent, value.translationSettingsPending, document) };
}

/** Earlier versions only noted that some of the translation settings were still to be sent. */
function readUnsent(unsent: unknown, translationPending: unknown, { translationSettings }: SettingsDocument) {
  if (isRecord(unsent)) return { ...noChoices, ...unsent };
  return translationPending === true ? { ...noChoices, translationSettings } : noChoices;
}

/** The first versions kept two texts instead of a document. Raises an error when the storage does. */
export function importOlderSettings(storage: Storage): StoredSettings | undefined {
  const [theme, completed] = olderKeys.map(keys => keys.map(key => storage.getItem(key)).find(text => text !== null));
  if (theme === undefined && completed === undefined) return undefined;
  const document = normalizeSettingsDocument({ theme, firstLaunchSetupCompleted: completed === 'true' });
  const imported = { document, subjectId: null, unsent: noChoices };
  storeSettings(storage, imported);
  for (const key of olderKeys.flat()) storage.removeItem(key);
  return imported;
}

/** Keeps a note of what was lost, and has the page start in safe mode. */
export function setCorruptSettingsAside(storage: Storage, text: string): void {
  const now = new Date();
  const note = { reason: 'invalid_json', byteLength: text.length, recoveredAt: now.toISOString() };
  storage.removeItem(settingsKey);
  storage.setItem(`${settingsKey}.backup.${now.getTime()}`, JSON.stringify(note));
  storage.setItem('zuvan:safe-mode:forced', 'true');
  storage.setItem('zuvan:safe-mode:reason', 'corrupted_local_settings');
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
