import { buildSettings } from '../config/buildSettings.ts';
import { type CrashReportProvider, crashReporterService } from './crashReporterService.ts';
import { type ErrorReportConfig, validateErrorReportConfig } from './errorReportConfig.ts';
import type { createErrorReportClient } from './reporting/errorReportClient.ts';
import { buildRendererErrorEvent, framesFromCrashReport } from './reporting/errorReportEvent.ts';

const rateWindow = 60_000;
const mostReports = 10;

/** Tells a service outside about crashes while the gate is open. Its client is loaded for the first report. */
export function createErrorReportProvider(config: ErrorReportConfig, gate: () => boolean): CrashReportProvider {
  /** Ends with each shutdown, and with it all that was under way. */
  let life = new AbortController();
  let client: Promise<ReturnType<typeof createErrorReportClient>> | undefined;
  let windowStart = Number.NEGATIVE_INFINITY;
  let reports = 0;

  function isWithinRate(): boolean {
    if (Date.now() - windowStart >= rateWindow) {
      windowStart = Date.now();
      reports = 0;
    }
    reports += 1;
    return reports <= mostReports;
  }

  async function load(isOpen: () => boolean, ended: AbortSignal) {
    const { createErrorReportClient } = await import('./reporting/errorReportClient.ts');
    return createErrorReportClient(config, isOpen, ended);
  }

  return {
    name: 'sentry',
    requiresExternalConsent: true,
    async capture(report) {
      const { signal } = life;
      const isOpen = () => !signal.aborted && gate();
      try {
        if (!isOpen() || report.type !== 'exception' || !isWithinRate()) return;
        client ??= load(isOpen, signal);
        const sender = await client;
        if (isOpen()) sender.captureEvent(buildRendererErrorEvent(framesFromCrashReport(report), config));
      } catch {
        // The report stays on the device. The next one tries again.
        if (!signal.aborted) client = undefined;
      }
    },
    async shutdown() {
      life.abort();
      life = new AbortController();
      const last = client;
      client = undefined;
      await last?.then(sender => sender.close(0)).catch(() => {});
    },
  };
}

/** False in a build that has no address for error reports: it never sends any. */
export function installErrorReportProvider(): boolean {
  const config = validateErrorReportConfig(buildSettings);
  if (!config) return false;
  const gate = () => crashReporterService.getStatus().enabled && crashReporterService.isExternalSendingEnabled();
  crashReporterService.configureProvider(createErrorReportProvider(config, gate));
  return true;
}
