import { useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { hasMembers } from '#core/values/hasMembers.ts';
import { type DesktopBehaviorState, desktopBehaviorService } from './desktopBehaviorService.ts';

type Preferences = Partial<Pick<DesktopBehaviorState, 'closeBehavior' | 'startupVisibility' | 'startupDestination'>>;

/** How the application starts and closes here. Each change answers whether the host has taken it as it was wanted. */
export function useDesktopBehavior() {
  const behavior = useStoreValue(desktopBehaviorService);
  const [isBusy, setBusy] = useState(false);
  useEffect(() => void desktopBehaviorService.refresh(), []);

  async function attempt(change: Promise<DesktopBehaviorState>, wanted: Partial<DesktopBehaviorState>) {
    setBusy(true);
    const isTaken = hasMembers(await change, wanted);
    // A refusal changes nothing, and only the host knows how things stand.
    if (!isTaken) await desktopBehaviorService.refresh();
    setBusy(false);
    return isTaken;
  }

  return {
    behavior,
    isBusy,
    launch: (launchAtStartup: boolean): Promise<boolean> =>
      attempt(desktopBehaviorService.setLaunchAtStartup(launchAtStartup), {
        launchAtStartup,
        startupCapability: 'supported',
      }),
    behave: (wanted: Preferences): Promise<boolean> =>
      attempt(desktopBehaviorService.updatePreferences(wanted), wanted),
  };
}
