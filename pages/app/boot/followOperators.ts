import { maintenanceStatusService } from '#core/flags/maintenanceStatusService.ts';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { sleepWakeResumeService } from '#core/network/sleepWakeResumeService.ts';

const interval = 30 * 60_000;
/** The window gets the focus many times a day. */
const leastPause = 5 * 60_000;

/** Asks again and again what the service's operators have decided: pages live for weeks in the tray. */
export function followOperators(): () => void {
  let lastAsked = Number.NEGATIVE_INFINITY;
  function ask(): void {
    if (performance.now() - lastAsked < leastPause) return;
    lastAsked = performance.now();
    void remoteConfigService.refresh();
    void maintenanceStatusService.refresh();
  }
  remoteConfigService.loadCachedConfig();
  ask();
  const timer = setInterval(ask, interval);
  const stopResuming = sleepWakeResumeService.onResume(ask);
  return () => {
    clearInterval(timer);
    stopResuming();
  };
}
