import '#i18n/locales/laterEnglish.ts';
import '#ui/icons/AppIcon.ts';
import { useRef } from 'react';
import { settingsService } from '#core/settings/settingsService.ts';
import { preload } from '#shell/kernel/Lazy.tsx';
import type { FirstAction } from '#shell/navigation/navigationServices.ts';
import { chooseFirstAction } from '../onboarding/chosenFirstAction.ts';
import { currentAccount } from '../session/currentAccount.ts';
import { firstLaunchCheck } from './firstLaunchCheck.ts';
import { AccountShell } from './privacy/AccountShell.tsx';
import { FirstLaunchSetup } from './wizard/FirstLaunchSetup.tsx';
import { wizardSteps } from './wizard/wizardSteps.ts';

/** Whoever comes back in the middle sees the step as a whole, not its heading first. */
export async function preloadCurrentStep(): Promise<void> {
  const { page, view } = wizardSteps[settingsService.getFirstLaunchSetupState().currentStep];
  await Promise.all([preload(page), preload(view)]);
}

/** Stands before everything else until this computer is set up. */
export function FirstLaunchGate({ onDone }: { onDone(): void }) {
  const hasFailed = useRef(false);

  /** Where nothing can be stored it would never end: the second try lets people in, and the next start asks again. */
  function finish(action?: FirstAction): boolean {
    if (!settingsService.completeFirstLaunchSetup().ok && !hasFailed.current) {
      hasFailed.current = true;
      return false;
    }
    const account = currentAccount.getSnapshot();
    if (action && account.status === 'signedIn') chooseFirstAction(account.session.user.id, action);
    firstLaunchCheck.pass();
    onDone();
    return true;
  }
  return (
    <AccountShell>
      <FirstLaunchSetup onFinish={finish} />
    </AccountShell>
  );
}
