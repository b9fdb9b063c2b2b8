import { fileTimeStamp, offerDownload } from '../download/offerDownload.ts';
import { type LogFields, loggingService } from '../logging/loggingService.ts';
import { settingsService } from '../settings/settingsService.ts';
import { devicePreferencePersistence } from '../storage/devicePreferencePersistence.ts';
import { localPageStorage } from '../storage/pageStorage.ts';
import type { LogSentence } from '../values/serviceResult.ts';

const reasons = [
  'manual_flag',
  'query_flag',
  'repeated_startup_crash',
  'corrupted_local_settings',
  'local_data_migration_failed',
] as const;

export type SafeModeReason = (typeof reasons)[number];

export interface SafeModeStartupState {
  active: boolean;
  reason: SafeModeReason | null;
  crashCount: number;
  /** What is held back, in English labels; empty when not active. */
  disabledServices: string[];
}

interface RecoveryResult {
  ok: true;
  message: LogSentence;
}

/** A change takes effect at the next start: whoever makes it reloads the page. */
export interface SafeModeService {
  getStartupState(): SafeModeStartupState;
  enableSafeMode(reason?: SafeModeReason): SafeModeStartupState;
  exitSafeMode(): RecoveryResult;
  restartNormally(): void;
  resetSettings(): RecoveryResult;
  clearCache(): Promise<RecoveryResult>;
  exportLogs(): RecoveryResult;
  recordStartupCrash(): SafeModeStartupState;
  recordStartupStable(): SafeModeStartupState;
}

const forcedKey = 'zuvan:safe-mode:forced';
const reasonKey = 'zuvan:safe-mode:reason';
const crashCountKey = 'zuvan:safe-mode:startup-crash-count';
const lastRestartKey = 'zuvan:safe-mode:last-normal-restart';

const crashLimit = 2;
const pausedServices = [
  'Realtime paused',
  'Tray paused',
  'Notifications paused',
  'Updates paused',
  'Remote config skipped',
  'Voice paused',
  'Custom themes disabled',
  'Heavy diagnostics paused',
];

export function createSafeModeService(): SafeModeService {
  /** Holds for the rest of the page's life, also where nothing can be stored. */
  let given: SafeModeReason | null = null;

  function findReason(crashCount: number): SafeModeReason | null {
    if (new URLSearchParams(globalThis.location?.search).has('safeMode')) return 'query_flag';
    if (given) return given;
    if (localPageStorage.read(forcedKey) === 'true') return readReason();
    return crashCount >= crashLimit ? 'repeated_startup_crash' : null;
  }

  function getStartupState(): SafeModeStartupState {
    const crashCount = readCrashCount();
    const reason = findReason(crashCount);
    return { active: reason !== null, reason, crashCount, disabledServices: reason ? [...pausedServices] : [] };
  }

  function storeCrashCount(count: number): SafeModeStartupState {
    const isStored = localPageStorage.write(crashCountKey, String(count));
    if (!isStored) reportLoss(crashCountKey, 'Safe Mode crash count could not be persisted.');
    return getStartupState();
  }

  function exitSafeMode(): RecoveryResult {
    given = null;
    const isCleared = [forcedKey, reasonKey, crashCountKey].map(localPageStorage.remove);
    if (isCleared.includes(false)) reportLoss(forcedKey, 'Safe Mode flags could not be cleared.');
    return { ok: true, message: 'Safe Mode disabled. Restart Corvela normally to restore optional services.' };
  }

  return {
    getStartupState,
    enableSafeMode(reason = 'manual_flag') {
      given = reason;
      const isStored = localPageStorage.write(forcedKey, 'true') && localPageStorage.write(reasonKey, reason);
      if (!isStored) reportLoss(forcedKey, 'Safe Mode flag could not be persisted.', { reason });
      return getStartupState();
    },
    exitSafeMode,
    restartNormally() {
      exitSafeMode();
      if (!localPageStorage.write(lastRestartKey, new Date().toISOString())) reportLoss(lastRestartKey);
      location.reload();
    },
    resetSettings() {
      settingsService.resetSettings();
      return { ok: true, message: 'Local settings reset to safe defaults. Auth session was preserved.' };
    },
    async clearCache() {
      const { cacheManagementService } = await import('./cacheManagementService.ts');
      const { message } = await cacheManagementService.clearAllNonEssentialCache();
      return { ok: true, message };
    },
    exportLogs() {
      const name = `zuvan-safe-mode-logs-${fileTimeStamp()}.json`;
      return offerDownload(name, loggingService.exportLogs())
        ? { ok: true, message: `Safe Mode logs exported: ${name}.` }
        : { ok: true, message: 'Safe Mode logs prepared. Native download is unavailable in this runtime.' };
    },
    recordStartupCrash: () => storeCrashCount(readCrashCount() + 1),
    recordStartupStable: () => storeCrashCount(0),
  };
}

export const safeModeService = createSafeModeService();

function readCrashCount(): number {
  const count = Number(localPageStorage.read(crashCountKey));
  return Number.isFinite(count) && count > 0 ? count : 0;
}

function readReason(): SafeModeReason {
  const stored = localPageStorage.read(reasonKey);
  return reasons.find(reason => reason === stored) ?? 'manual_flag';
}

function reportLoss(key: string, message?: string, fields?: LogFields): void {
  if (message) loggingService.logWarn(message, fields, 'safe-mode');
  devicePreferencePersistence.reportPreferenceWriteFailure(key);
}
