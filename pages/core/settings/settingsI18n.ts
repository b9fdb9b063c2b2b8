import type { UiLanguageCode } from '#contract/languages.ts';
import type { Catalogue, MessageArguments, MessageParams } from '#i18n/catalogues/catalogue.ts';
import { resolveMessage } from '#i18n/catalogues/resolveMessage.ts';
import { listUiLanguages, normalizeUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { type SettingsTexts, settingsResources } from '#i18n/locales/settingsResources.ts';
import type { SettingsNavGroup, SettingsSection } from './settingsSections.ts';

/** Each language by its own name, whatever the interface speaks. */
type LanguageNameKey = `appearance.option.lang${Capitalize<UiLanguageCode>}`;

export type SettingsTextKey = keyof SettingsTexts | LanguageNameKey;

/** Unchecked for a key that is only known to be one of all. */
type SettingsTextArguments<Key extends SettingsTextKey> = [SettingsTextKey] extends [Key]
  ? [values?: MessageParams]
  : Key extends keyof SettingsTexts
    ? MessageArguments<SettingsTexts[Key]>
    : [];

export type SettingsTranslator = <Key extends SettingsTextKey>(
  key: Key,
  ...values: SettingsTextArguments<Key>
) => string;

const LANGUAGE_NAME_OVERLAY: Catalogue = Object.fromEntries(
  listUiLanguages().map(({ code, nativeLabel }) => [
    `appearance.option.lang${code.charAt(0).toUpperCase()}${code.slice(1)}`,
    nativeLabel,
  ]),
);

/** Never fails: without its texts a language shows the English ones. */
export const loadSettingsTexts = settingsResources.ensureLocaleResources;

/** English until the language has arrived. Raises an error for a key without a text. */
export function translateSettings<Key extends SettingsTextKey>(
  key: Key,
  language: string,
  ...[values = {}]: SettingsTextArguments<Key>
): string {
  const code = normalizeUiLanguage(language);
  const shown = settingsResources.isLocaleResourcesLoaded(code) ? code : 'en';
  const texts =
    key in LANGUAGE_NAME_OVERLAY ? LANGUAGE_NAME_OVERLAY : settingsResources.getNamespaceResource(shown, 'settings');
  const text = resolveMessage(texts, key, shown, values);
  if (text === undefined) throw new Error(`Missing settings i18n key ${key} for locale ${code}`);
  return text;
}

const SETTINGS_SECTION_KEYS = {
  Account: 'nav.section.account',
  Profile: 'nav.section.profile',
  'Subscriptions & Kivo': 'nav.section.subscriptionsKivo',
  Applications: 'nav.section.applications',
  'Privacy & Safety': 'nav.section.privacySafety',
  Appearance: 'nav.section.appearance',
  'Language & Region': 'nav.section.languageRegion',
  Notifications: 'nav.section.notifications',
  'Voice & Video': 'nav.section.voiceVideo',
  Companion: 'nav.section.companion',
  'Keyboard Shortcuts': 'nav.section.keyboardShortcuts',
  'Windows & Startup': 'nav.section.windowsStartup',
  Storage: 'nav.section.storage',
  Update: 'nav.section.update',
  Diagnostics: 'nav.section.diagnostics',
  'Admin Operations': 'nav.section.adminOperations',
  Legal: 'nav.section.legal',
  'Privacy Documents': 'nav.section.privacyDocuments',
  Shortcuts: 'nav.section.shortcuts',
  Advanced: 'nav.section.advanced',
} as const satisfies Record<SettingsSection, SettingsTextKey>;

export const settingsSectionLabel = (section: SettingsSection, language: string): string =>
  translateSettings(SETTINGS_SECTION_KEYS[section], language);

const SETTINGS_GROUP_KEYS = {
  account: 'nav.group.account',
  preferences: 'nav.group.preferences',
  media: 'nav.group.media',
  system: 'nav.group.system',
  more: 'nav.group.more',
  resources: 'nav.group.resources',
} as const satisfies Record<SettingsNavGroup['id'] | 'more', SettingsTextKey>;

/** An unknown group shows its id. */
export const settingsGroupLabel = (groupId: string, language: string): string =>
  Object.hasOwn(SETTINGS_GROUP_KEYS, groupId)
    ? translateSettings(SETTINGS_GROUP_KEYS[groupId as keyof typeof SETTINGS_GROUP_KEYS], language)
    : groupId;
