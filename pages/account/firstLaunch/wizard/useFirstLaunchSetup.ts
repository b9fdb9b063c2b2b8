import {
  buildFirstLaunchPlan,
  type FirstLaunchStepId,
  nextIncludedStep,
  stepProgress,
} from '#core/settings/firstLaunchPlan.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useNextGate } from '../useNextGate.ts';

/** What was chosen so far and which steps come of it. Each change is stored at once, so an end of the computer costs nothing. */
export function useFirstLaunchSetup() {
  const stored = useStoreValue(settingsService, ({ firstLaunchSetup }) => firstLaunchSetup);
  const gate = useNextGate();
  const full = buildFirstLaunchPlan(stored);
  // Without an account nobody can be reached yet: its own setup asks.
  const isAskable = (id: FirstLaunchStepId) => id !== 'privacy' || gate !== 'signIn';
  const includedStepIds = full.includedStepIds.filter(isAskable);
  const currentStep = includedStepIds.includes(stored.currentStep)
    ? stored.currentStep
    : (nextIncludedStep(stored.currentStep, includedStepIds)?.id ?? 'ready');
  const { current, total } = stepProgress(currentStep, includedStepIds);
  return {
    setup: { ...stored, currentStep },
    plan: { includedStepIds, omittedOptionalStepIds: full.omittedOptionalStepIds.filter(isAskable) },
    /** The account, which is set up next, stands among the steps. */
    progress: { current, total: gate === 'workspace' ? total : total + 1 },
    change: settingsService.updateFirstLaunchSetupState,
  };
}
