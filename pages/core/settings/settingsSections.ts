/**
 * Names the settings sections, arranges them into navigation groups with English and Turkish
 * labels, and leads a section without an entry of its own to the one that shows it. The section
 * type is derived from this list, so a group or an alias that names an unknown section doesn't
 * compile.
 */
export const SETTINGS_SECTIONS = [
  'Account',
  'Profile',
  'Subscriptions & Kivo',
  'Applications',
  'Privacy & Safety',
  'Appearance',
  'Language & Region',
  'Notifications',
  'Voice & Video',
  'Companion',
  'Keyboard Shortcuts',
  'Windows & Startup',
  'Storage',
  'Update',
  'Diagnostics',
  'Admin Operations',
  'Shortcuts',
  'Privacy Documents',
  'Legal',
  'Advanced',
] as const;

export type SettingsSection = (typeof SETTINGS_SECTIONS)[number];

export interface SettingsNavGroup {
  readonly id: 'account' | 'preferences' | 'media' | 'system' | 'resources';
  readonly labelEn: string;
  readonly labelTr: string;
  readonly sections: readonly SettingsSection[];
}

/** Sections that are shown inside another one. */
const SETTINGS_SECTION_ALIASES: Readonly<Partial<Record<SettingsSection, SettingsSection>>> = {
  Update: 'Windows & Startup',
  Companion: 'Voice & Video',
  Diagnostics: 'Legal',
  Advanced: 'Legal',
  'Admin Operations': 'Account',
};

/**
 * The groups hold, once each, the sections that have no alias. The types don't check this, so a
 * new section has to be put here or among the aliases by hand.
 */
export const SETTINGS_NAV_GROUPS: readonly SettingsNavGroup[] = [
  {
    id: 'account',
    labelEn: 'Account',
    labelTr: 'Hesap',
    sections: ['Account', 'Profile', 'Privacy & Safety', 'Subscriptions & Kivo', 'Applications'],
  },
  {
    id: 'preferences',
    labelEn: 'Preferences',
    labelTr: 'Tercihler',
    sections: ['Appearance', 'Language & Region', 'Notifications'],
  },
  { id: 'media', labelEn: 'Voice & Video', labelTr: 'Ses ve Görüntü', sections: ['Voice & Video'] },
  {
    id: 'system',
    labelEn: 'App',
    labelTr: 'Uygulama',
    sections: ['Shortcuts', 'Windows & Startup', 'Storage', 'Keyboard Shortcuts'],
  },
  {
    id: 'resources',
    labelEn: 'Information & policies',
    labelTr: 'Bilgi ve politikalar',
    sections: ['Privacy Documents', 'Legal'],
  },
];

/**
 * One lookup is enough because no alias points to another: 'Diagnostics' gives 'Legal', and
 * 'Profile', which has no alias, comes back unchanged.
 */
export const resolveSettingsSection = (section: SettingsSection): SettingsSection =>
  SETTINGS_SECTION_ALIASES[section] ?? section;
