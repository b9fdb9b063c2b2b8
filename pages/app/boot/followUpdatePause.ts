import { bridge } from '#core/bridge/bridge.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { isOffered } from '#core/flags/isOffered.ts';

/** Tells the host whether it may look for updates by itself. Safe mode and the operators say no in the same way. */
export function followUpdatePause(): void {
  let told: boolean | undefined;
  function tell(): void {
    const isPaused = emergencyKillSwitches.isActive('disableAutoUpdate') || !isOffered('enableAutoUpdate');
    if (isPaused === told) return;
    told = isPaused;
    void bridge()?.updates?.setPaused(isPaused);
  }
  tell();
  emergencyKillSwitches.subscribe(tell);
  featureFlagService.subscribe(tell);
}
