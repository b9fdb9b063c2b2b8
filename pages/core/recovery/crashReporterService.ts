import type { SerializedError } from '../logging/serializeError.ts';

export interface CrashReport {
  readonly id: string;
  readonly type: 'exception' | 'message';
  readonly timestamp: string;
  readonly payload: { readonly error?: SerializedError };
  readonly userContext: 'authenticated' | 'anonymous';
}

export interface CrashReportProvider {
  readonly name: string;
  readonly requiresExternalConsent: boolean;
  initialize?(): void;
  capture(report: CrashReport): void | Promise<void>;
  shutdown?(): void | Promise<void>;
}

export interface CrashReporterStatus {
  initialized: boolean;
  enabled: boolean;
  provider: string;
  providerConfigured: boolean;
  queuedLocalRecords: number;
  userContext: CrashReport['userContext'];
}

/** Off until the user switches it on; sending reports away needs a second consent. */
export interface CrashReporterService {
  initialize(): void;
  getStatus(): CrashReporterStatus;
  setEnabled(enabled: boolean): boolean;
  isExternalSendingEnabled(): boolean;
  setExternalSendingEnabled(enabled: boolean): boolean;
  setUserContext(authenticated: boolean): void;
  captureException(error: unknown, context?: Readonly<Record<string, unknown>>): void;
  captureMessage(message: string): void;
  configureProvider(provider: CrashReportProvider | null): void;
}

export declare const crashReporterService: CrashReporterService;
