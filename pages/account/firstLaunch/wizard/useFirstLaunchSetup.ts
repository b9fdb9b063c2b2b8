import { buildFirstLaunchPlan } from '#core/settings/firstLaunchPlan.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';

/** What was chosen so far and which steps come of it. Each change is stored at once, so an end of the computer costs nothing. */
export function useFirstLaunchSetup() {
  const setup = useStoreValue(settingsService, ({ firstLaunchSetup }) => firstLaunchSetup);
  const plan = buildFirstLaunchPlan(setup);
  return { setup, plan, change: settingsService.updateFirstLaunchSetupState };
}
