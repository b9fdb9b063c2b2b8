import { safeModeService } from '#core/recovery/safeModeService.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { createStore } from '#core/state/store.ts';
import type { Standing } from '#shell/kernel/stage.ts';

/**
 * Read once, at the start: whoever resets the settings goes on working, and meets the setup at the next start. In safe
 * mode people have other worries.
 */
const isDue = !settingsService.getFirstLaunchSetupState().completed && !safeModeService.getStartupState().active;
const standing = createStore<Standing>(isDue ? 'due' : 'passed');

/** Whether the application is new on this computer, whoever uses it. */
export const firstLaunchCheck = {
  standing,
  pass: () => standing.set('passed'),
  /** Also afterwards, until the window closes: what was asked then needn't be asked again. */
  isNewComputer: isDue,
};
