import { isCompanionWindow, isWebRuntime } from '#core/backend/pageRuntime.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { diagnosticsService } from '#core/diagnostics/diagnosticsService.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { sleepWakeResumeService } from '#core/network/sleepWakeResumeService.ts';
import { crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';
import { crashReporterService } from '#core/recovery/crashReporterService.ts';
import { installErrorReportProvider } from '#core/recovery/errorReportProvider.ts';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import { followOperators } from './followOperators.ts';
import { followUpdatePause } from './followUpdatePause.ts';

let hasStarted = false;
let isLeaving = false;
addEventListener('pagehide', () => {
  isLeaving = true;
  if (hasStarted) crashRecoveryStore.recordCleanShutdown();
});

/** What safe mode says that it pauses. Nobody asks for the operators' switches then, so these stay as they are. */
const pausedInSafeMode = {
  disableRealtime: true,
  disableNativeNotifications: true,
  disableVoiceRooms: true,
  disableAutoUpdate: true,
};

/** What the main window needs beside its screens as soon as the backend can be used. Runs once in a page's life. */
export function startServices(safeModeActive: boolean): void {
  if (hasStarted || isCompanionWindow()) return;
  hasStarted = true;
  installErrorReportProvider();
  crashReporterService.initialize();
  // In a browser several of these pages are open at once, which would look like a crash.
  if (bridge() || isWebRuntime()) {
    // A crash that somebody has read about would hide the next one.
    if (!crashRecoveryStore.shouldShowRecoveryDialog()) crashRecoveryStore.clearCrashState();
    crashRecoveryStore.recordStartupOpened();
  }
  // On a reload the new page may read the record before the old one hears that it is hidden.
  addEventListener('beforeunload', crashRecoveryStore.recordCleanShutdown);
  // A reload breaks off what a page waits for at its start, and lets it go on for a moment: it may get here only then.
  if (isLeaving) crashRecoveryStore.recordCleanShutdown();
  sleepWakeResumeService.start();
  networkStatusService.subscribe(({ realtime }) => diagnosticsService.setRealtimeStatus(realtime));
  if (safeModeActive) emergencyKillSwitches.applyRemoteConfig(pausedInSafeMode);
  else {
    deepLinkService.startNativeListener();
    followOperators();
  }
  followUpdatePause();
}
