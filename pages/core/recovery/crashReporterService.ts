import { loggingService } from '../logging/loggingService.ts';
import { redactDiagnosticsValue } from '../logging/redaction.ts';
import { type SerializedError, serializeError } from '../logging/serializeError.ts';
import { localPageStorage } from '../storage/pageStorage.ts';
import { createStoredPermission } from '../storage/storedPermission.ts';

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

interface CrashReporterStatus {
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

const recordsKey = 'zuvan.crashReporter.localRecords.v2';
const olderRecordsKey = 'zuvan.crashReporter.localRecords.v1';
const mostRecords = 50;

export function createCrashReporterService(): CrashReporterService {
  const reporting = createStoredPermission('zuvan.crashReporter.enabled.v1');
  const consent = createStoredPermission('zuvan.crashReporter.externalConsent.v1');
  let provider: CrashReportProvider | null = null;
  let isProviderRunning = false;
  let isInitialized = false;
  let userContext: CrashReport['userContext'] = 'anonymous';

  const mayDeliver = (to: CrashReportProvider) =>
    reporting.isGranted() && (!to.requiresExternalConsent || consent.isGranted());

  const warn = (message: string, error: unknown) =>
    loggingService.logWarn(message, { provider: provider?.name ?? 'unavailable', error }, 'crash-reporter');

  /** Starts or ends the provider after anything that decides about it has changed. */
  function followPermissions(): void {
    const shouldRun = provider !== null && mayDeliver(provider);
    if (shouldRun === isProviderRunning) return;
    isProviderRunning = shouldRun;
    if (shouldRun) provider?.initialize?.();
    else void provider?.shutdown?.();
  }

  function deliverCrashReport(report: CrashReport): void {
    if (!provider || !mayDeliver(provider)) return;
    try {
      Promise.resolve(provider.capture(report)).catch(error => warn('Crash report provider delivery failed', error));
    } catch (error) {
      warn('Crash report provider rejected a report', error);
    }
  }

  function record(type: CrashReport['type'], payload: CrashReport['payload']): void {
    if (!reporting.isGranted()) return;
    const report = Object.freeze({
      id: `crash-report-${crypto.randomUUID()}`,
      type,
      timestamp: new Date().toISOString(),
      payload,
      userContext,
    });
    localPageStorage.writeJson(recordsKey, [...readRecords().slice(1 - mostRecords), report]);
    deliverCrashReport(report);
  }

  const captureException = (error: unknown) =>
    record('exception', { error: redactDiagnosticsValue(serializeError(error)) as SerializedError });

  return {
    initialize() {
      if (isInitialized) return;
      isInitialized = true;
      localPageStorage.remove(olderRecordsKey);
      // Without an error it is the browser's own remark, as about a resize that took two rounds.
      addEventListener('error', ({ error }) => error && captureException(error));
      addEventListener('unhandledrejection', ({ reason }) => captureException(reason));
      // Another window may have withdrawn what this one relies on.
      addEventListener('storage', followPermissions);
    },
    getStatus: () => ({
      initialized: isInitialized,
      enabled: reporting.isGranted(),
      provider: provider?.name ?? 'local-only',
      providerConfigured: provider !== null,
      queuedLocalRecords: readRecords().length,
      userContext,
    }),
    setEnabled(enabled) {
      reporting.set(enabled);
      followPermissions();
      if (!reporting.isGranted()) localPageStorage.remove(recordsKey);
      return reporting.isGranted();
    },
    isExternalSendingEnabled: consent.isGranted,
    setExternalSendingEnabled(enabled) {
      const isStored = consent.set(enabled);
      followPermissions();
      if (isStored) localPageStorage.remove(recordsKey);
      return consent.isGranted();
    },
    setUserContext(authenticated) {
      userContext = authenticated ? 'authenticated' : 'anonymous';
    },
    captureException,
    captureMessage: () => record('message', {}),
    configureProvider(next) {
      if (next === provider) return;
      if (isProviderRunning) void provider?.shutdown?.();
      isProviderRunning = false;
      provider = next;
      followPermissions();
    },
  };
}

export const crashReporterService = createCrashReporterService();

function readRecords(): unknown[] {
  const records = localPageStorage.readJson(recordsKey);
  return Array.isArray(records) ? records : [];
}
