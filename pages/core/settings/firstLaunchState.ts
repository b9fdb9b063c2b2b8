import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import type { FirstLaunchPurpose, FirstLaunchStepId } from './firstLaunchPlan.ts';
import type { ThemeMode } from './settingsDocument.ts';

/** How far this device's first setup has come. */
export interface FirstLaunchSetupState {
  version: 3;
  completed: boolean;
  currentStep: FirstLaunchStepId;
  locale: UiLanguageCode;
  theme: ThemeMode;
  purposeIds: FirstLaunchPurpose[];
  reviewAllSetup: boolean;
  skippedStepIds: FirstLaunchStepId[];
  updatedAt: string;
}
