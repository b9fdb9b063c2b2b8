import { safeModeService } from '#core/recovery/safeModeService.ts';
import { settingsService } from '#core/settings/settingsService.ts';

/**
 * Whether this start began with the computer's setup. Read once: whoever resets the settings goes on working, and meets
 * the setup at the next start. In safe mode people have other worries.
 */
export const isNewComputer =
  !settingsService.getFirstLaunchSetupState().completed && !safeModeService.getStartupState().active;
