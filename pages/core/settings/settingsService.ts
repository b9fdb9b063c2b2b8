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

export interface SettingsPersistenceStatus {
  readonly revision: number;
  readonly local: 'memory_only' | 'saved' | 'unavailable' | 'error';
  readonly account: 'not_applicable' | 'idle' | 'pending' | 'saved' | 'failed';
  readonly error: { readonly scope: 'local' | 'account' | 'device'; readonly code: string } | null;
}

export type AccountSettingsResult = { ok: true } | { ok: false; error: string };
export type SettingsFocus = 'voice-microphone' | 'voice-output';

/** The page's one settings document. Answers are copies; nothing here raises: failures stand in the status. */
export interface SettingsService {
  getSettings(): SettingsDocument;
  subscribe(listener: (document: SettingsDocument) => void): () => void;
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
  hydrateAccountSettings(): Promise<AccountSettingsResult & { settings: SettingsDocument }>;
  syncAccountSettings(document?: SettingsDocument): Promise<AccountSettingsResult>;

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

export declare const settingsService: SettingsService;
