export type SettingsSection =
  | 'Account'
  | 'Profile'
  | 'Subscriptions & Kivo'
  | 'Applications'
  | 'Privacy & Safety'
  | 'Appearance'
  | 'Language & Region'
  | 'Notifications'
  | 'Voice & Video'
  | 'Companion'
  | 'Keyboard Shortcuts'
  | 'Windows & Startup'
  | 'Storage'
  | 'Update'
  | 'Diagnostics'
  | 'Admin Operations'
  | 'Shortcuts'
  | 'Privacy Documents'
  | 'Legal'
  | 'Advanced';

export interface SettingsNavGroup {
  readonly id: 'account' | 'preferences' | 'media' | 'system' | 'resources';
  readonly labelEn: string;
  readonly labelTr: string;
  readonly sections: readonly SettingsSection[];
}

export declare const SETTINGS_SECTIONS: readonly SettingsSection[];
/** Sections that are shown inside another one. */
export declare const SETTINGS_SECTION_ALIASES: Readonly<Partial<Record<SettingsSection, SettingsSection>>>;
export declare const SETTINGS_NAV_GROUPS: readonly SettingsNavGroup[];
export declare function resolveSettingsSection(section: SettingsSection): SettingsSection;
