import type { LogEntry } from '../logging/loggingService.ts';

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
  exportDiagnosticsFile(): { ok: true; message: string };
  restartRenderer(): void;
}

export declare const crashRecoveryStore: CrashRecoveryStore;
