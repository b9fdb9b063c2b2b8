import { isWebRuntime } from '../backend/pageRuntime.ts';
import { diagnosticsService } from '../diagnostics/diagnosticsService.ts';
import { fileTimeStamp, offerDownload } from '../download/offerDownload.ts';
import { type LogEntry, loggingService } from '../logging/loggingService.ts';
import { serializeError } from '../logging/serializeError.ts';
import type { LogSentence } from '../values/serviceResult.ts';
import { clearCrash, dismiss, forgetDismissal, isDismissed, readCrash, writeCrash } from './crash/crashRecord.ts';
import { readRuntimeState, writeRuntimeState } from './crash/runtimeState.ts';
import { warn } from './crash/warn.ts';

export interface CrashRecord {
  timestamp: string;
  errorName: string;
  userMessage: string;
  logId: string;
  /** The last run never came to an orderly end. */
  suspectedUncleanShutdown?: boolean;
}

export interface CrashRecoveryStore {
  recordStartupOpened(): CrashRecord | null;
  recordStartupStable(): void;
  recordCleanShutdown(): void;
  recordCrash(error: unknown, entry: LogEntry): CrashRecord;
  getLastCrash(): CrashRecord | null;
  clearCrashState(): void;
  shouldShowRecoveryDialog(): boolean;
  dismissRecoveryDialog(): void;
  /** Redacted. */
  getDiagnosticsText(): string;
  exportDiagnosticsFile(): { ok: true; message: LogSentence };
  restartRenderer(): void;
}

export const crashRecoveryStore: CrashRecoveryStore = {
  recordStartupOpened() {
    const isWeb = isWebRuntime();
    const opened = openedDocuments();
    if (!opened.has(document)) {
      opened.add(document);
      const previousRuntime = readRuntimeState();
      writeRuntimeState('running');
      const isUnclean = previousRuntime !== null && previousRuntime.status !== 'clean_shutdown';
      if (isUnclean && !isWeb && !readCrash()) {
        const fields = { previousRuntime: loggingService.redactDiagnosticsValue(previousRuntime) };
        return writeCrash(null, warn('Possible unclean desktop shutdown detected.', fields).id);
      }
    }
    const crash = readCrash();
    return isWeb && crash?.suspectedUncleanShutdown ? null : crash;
  },
  recordStartupStable() {
    // A window that is closing at this moment has said so already.
    if (readRuntimeState()?.status !== 'clean_shutdown') writeRuntimeState('stable');
  },
  recordCleanShutdown: () => writeRuntimeState('clean_shutdown'),
  recordCrash(error, entry) {
    const crash = writeCrash(serializeError(error).name, entry.id);
    forgetDismissal();
    return crash;
  },
  getLastCrash: readCrash,
  clearCrashState: clearCrash,
  shouldShowRecoveryDialog() {
    const crash = readCrash();
    return crash !== null && !isDismissed(crash);
  },
  dismissRecoveryDialog() {
    const crash = readCrash();
    if (crash) dismiss(crash);
  },
  getDiagnosticsText,
  exportDiagnosticsFile() {
    const name = `zuvan-crash-recovery-${fileTimeStamp()}.json`;
    return offerDownload(name, getDiagnosticsText())
      ? { ok: true, message: `Crash recovery diagnostics exported: ${name}.` }
      : { ok: true, message: 'Crash recovery diagnostics prepared. Native download is unavailable in this runtime.' };
  },
  restartRenderer: () => location.reload(),
};

function getDiagnosticsText(): string {
  const report = {
    lastCrash: readCrash(),
    runtimeState: readRuntimeState(),
    diagnostics: diagnosticsService.createExportPayload({ recentLogLimit: 50 }),
  };
  return JSON.stringify(report, null, 2);
}

/** A start counts once for each document, however many copies of this module the page holds. */
function openedDocuments(): WeakSet<Document> {
  const registry = globalThis as { [name: symbol]: WeakSet<Document> | undefined };
  const name = Symbol.for('zuvan.crash-recovery:opened-documents:v1');
  registry[name] ??= new WeakSet();
  return registry[name];
}
