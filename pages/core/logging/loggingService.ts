import { createListeners } from '../state/listeners.ts';
import { redactDiagnosticsValue } from './redaction.ts';
import { serializeError } from './serializeError.ts';

type LogLevel = 'debug' | 'info' | 'warn' | 'error';

/** Codes, ids, counts and flags: never what people wrote, passwords, tokens or media. Errors may stand in them. */
export type LogFields = Readonly<Record<string, unknown>>;

export interface LogEntry {
  readonly id: string;
  readonly timestamp: string;
  readonly level: LogLevel;
  /** A fixed English sentence or a dotted event name. */
  readonly message: string;
  /** The channel that the caller named. */
  readonly source?: string;
  readonly metadata?: LogFields;
}

/** Takes entries from everywhere in the page and never raises. Entries leave the page only when its user says so. */
export interface LoggingService {
  logInfo(message: string, fields?: LogFields, channel?: string): LogEntry;
  logWarn(message: string, fields?: LogFields, channel?: string): LogEntry;
  logError(message: string, fields?: LogFields, channel?: string): LogEntry;
  log(level: LogLevel, message: string, fields?: LogFields, channel?: string): LogEntry;
  captureException(error: unknown, context?: { componentStack?: string; source?: string }): LogEntry;
  /** Oldest first. */
  getLogs(): LogEntry[];
  getRecentLogs(limit: number): LogEntry[];
  onLog(listener: (entry: LogEntry) => void): () => void;
  /** Redacted: a JSON document, or one line for each entry. */
  exportLogs(format?: 'json' | 'text', limit?: number): string;
  clearLogs(): void;
  redactDiagnosticsValue(value: unknown): unknown;
}

const capacity = 500;

export function createLoggingService(): LoggingService {
  /** A crash record keeps an entry's id beyond the page, so ids must differ between pages too. */
  const page = crypto.randomUUID().slice(0, 8);
  const listeners = createListeners<LogEntry>();
  let entries: LogEntry[] = [];
  let count = 0;

  const log: LoggingService['log'] = (level, message, fields, channel) => {
    count += 1;
    const entry: LogEntry = {
      id: `log-${page}-${count}`,
      timestamp: new Date().toISOString(),
      level,
      message,
      ...(channel && { source: channel }),
      ...(fields && { metadata: keepErrors(fields) }),
    };
    entries.push(entry);
    if (entries.length > capacity) entries.shift();
    listeners.tell(entry);
    return entry;
  };

  const getRecentLogs = (limit: number) => (limit > 0 ? entries.slice(-limit) : []);

  return {
    log,
    logInfo: (message, fields, channel) => log('info', message, fields, channel),
    logWarn: (message, fields, channel) => log('warn', message, fields, channel),
    logError: (message, fields, channel) => log('error', message, fields, channel),
    captureException: (error, { componentStack, source } = {}) =>
      log('error', 'Uncaught exception.', { error, ...(componentStack && { componentStack }) }, source),
    getLogs: () => [...entries],
    getRecentLogs,
    onLog: listeners.add,
    exportLogs(format = 'json', limit = capacity) {
      const recent = redactDiagnosticsValue(getRecentLogs(limit)) as LogEntry[];
      if (format === 'text') return recent.map(toLine).join('\n');
      return JSON.stringify({ createdAt: new Date().toISOString(), entries: recent }, null, 2);
    },
    clearLogs() {
      entries = [];
    },
    redactDiagnosticsValue,
  };
}

export const loggingService = createLoggingService();

/** An error's name, message and stack are no members of its own, so JSON would lose them. */
function keepErrors(fields: LogFields): LogFields {
  const kept = Object.entries(fields).map(([name, value]) => [
    name,
    value instanceof Error ? serializeError(value) : value,
  ]);
  return Object.fromEntries(kept);
}

const toLine = ({ timestamp, level, source = 'client', message, metadata }: LogEntry) =>
  `${timestamp} ${level} [${source}] ${message}${metadata ? ` ${JSON.stringify(metadata)}` : ''}`;
