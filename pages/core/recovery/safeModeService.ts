export type SafeModeReason =
  'manual_flag' | 'query_flag' | 'repeated_startup_crash' | 'corrupted_local_settings' | 'local_data_migration_failed';

export interface SafeModeStartupState {
  active: boolean;
  reason: SafeModeReason | null;
  crashCount: number;
  /** What is held back, in English labels; empty when not active. */
  disabledServices: string[];
}

export interface RecoveryResult {
  ok: true;
  message: string;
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

export declare const safeModeService: SafeModeService;
