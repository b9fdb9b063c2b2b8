import type { Catalogue, MessageArguments, MessageParams } from '#i18n/catalogues/catalogue.ts';
import { resolveMessage } from '#i18n/catalogues/resolveMessage.ts';
import { listUiLanguages, normalizeUiLanguage, type UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { loggingService } from '../logging/loggingService.ts';
import { createStore, type ReadableStore } from '../state/store.ts';
import type { SettingsNavGroup, SettingsSection } from './settingsSections.ts';
import { settingsTexts as english } from './texts/en.ts';

type English = typeof english;

/** Each language by its own name, whatever the interface speaks. */
type LanguageNameKey = `appearance.option.lang${Capitalize<UiLanguageCode>}`;

export type SettingsTextKey = keyof English | LanguageNameKey;

/** Unchecked for a key that is only known to be one of all. */
type SettingsTextArguments<Key extends SettingsTextKey> = [SettingsTextKey] extends [Key]
  ? [values?: MessageParams]
  : Key extends keyof English
    ? MessageArguments<English[Key]>
    : [];

export type SettingsTranslator = <Key extends SettingsTextKey>(
  key: Key,
  ...values: SettingsTextArguments<Key>
) => string;

type LoadTexts = () => Promise<{ readonly settingsTexts: Catalogue }>;

const languageNames: Catalogue = Object.fromEntries(
  listUiLanguages().map(({ code, nativeLabel }) => [
    `appearance.option.lang${code.charAt(0).toUpperCase()}${code.slice(1)}`,
    nativeLabel,
  ]),
);

export function createSettingsI18n(loaders: Readonly<Record<string, LoadTexts>>) {
  const tables = createStore<{ readonly [Code in UiLanguageCode]?: Catalogue }>({
    en: { ...english, ...languageNames },
  });
  const loads = new Map<UiLanguageCode, Promise<void>>();

  async function load(code: UiLanguageCode, loadTexts: LoadTexts): Promise<void> {
    try {
      const { settingsTexts } = await loadTexts();
      tables.update(current => ({ ...current, [code]: { ...settingsTexts, ...languageNames } }));
    } catch (error) {
      loads.delete(code);
      loggingService.logWarn(
        'The settings texts of a language could not be loaded.',
        { language: code, error },
        'i18n',
      );
    }
  }

  return {
    settingsTextTables: tables as ReadableStore<object>,

    /** Never fails: without its texts a language shows the English ones. */
    loadSettingsTexts(language: string): Promise<void> {
      const code = normalizeUiLanguage(language);
      const loadTexts = loaders[`./texts/${code}.ts`];
      if (!loadTexts) return Promise.resolve();
      const loading = loads.get(code) ?? load(code, loadTexts);
      loads.set(code, loading);
      return loading;
    },

    /** English until the language has arrived. Raises an error for a key without a text. */
    translateSettings<Key extends SettingsTextKey>(
      key: Key,
      language: string,
      ...[values = {}]: SettingsTextArguments<Key>
    ): string {
      const code = normalizeUiLanguage(language);
      const known = tables.getSnapshot();
      const text = known[code]
        ? resolveMessage(known[code], key, code, values)
        : resolveMessage(known.en, key, 'en', values);
      if (text === undefined) throw new Error(`Missing settings i18n key ${key} for locale ${code}`);
      return text;
    },
  };
}

export const { settingsTextTables, loadSettingsTexts, translateSettings } = createSettingsI18n(
  import.meta.glob<{ settingsTexts: Catalogue }>(['./texts/*.ts', '!./texts/en.ts']),
);

const sectionKeys = {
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
  translateSettings(sectionKeys[section], language);

const groupKeys = {
  account: 'nav.group.account',
  preferences: 'nav.group.preferences',
  media: 'nav.group.media',
  system: 'nav.group.system',
  more: 'nav.group.more',
  resources: 'nav.group.resources',
} as const satisfies Record<SettingsNavGroup['id'] | 'more', SettingsTextKey>;

/** An unknown group shows its id. */
export const settingsGroupLabel = (groupId: string, language: string): string =>
  Object.hasOwn(groupKeys, groupId)
    ? translateSettings(groupKeys[groupId as keyof typeof groupKeys], language)
    : groupId;
