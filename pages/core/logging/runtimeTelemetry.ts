import { loggingService } from './loggingService.ts';

/** What happened, in words and numbers that name nobody. */
type TelemetryRecord = Readonly<Record<string, string | number | boolean>>;

const capacity = 200;
let records: (TelemetryRecord & { readonly atMs: number })[] = [];

/** Files a record in the page's telemetry buffer. Never raises. */
function recordRuntimeTelemetry(record: TelemetryRecord): void {
  records = [...records.slice(1 - capacity), { ...record, atMs: Math.round(performance.now()) }];
}

/** The page's own account of its start and its failures. It stays in the page; times count from the navigation. */
export const runtimeTelemetry = {
  initialize(): void {
    records = [];
  },
  /** Also a mark in the browser's performance timeline, where measurements find it. */
  markStartup(name: string): void {
    performance.mark(name);
    recordRuntimeTelemetry({ event: 'startup', name });
  },
  /** Of what may happen again, only the first time tells how long it took. */
  markFirst(name: string): void {
    if (!performance.getEntriesByName(name).length) runtimeTelemetry.markStartup(name);
  },
  record(event: { event: string; surface: string; role: string; ok?: boolean }): void {
    recordRuntimeTelemetry(event);
  },
  recordFailure(failure: { surface: string; operation: string; requestId: string; errorCategory: string }): void {
    recordRuntimeTelemetry({ event: 'failure', ...failure });
  },
  recordOutcome(event: string, ok: boolean): void {
    recordRuntimeTelemetry({ event, ok });
  },
  recordSchemaCompatibility(result: string): void {
    recordRuntimeTelemetry({ event: 'schema_compatibility', result });
    loggingService.log(result === 'COMPATIBLE' ? 'info' : 'warn', 'schema_compatibility', {
      operation: 'schema_compatibility.check',
      result: result.toLowerCase(),
    });
  },
  getRecords: () => records,
};
