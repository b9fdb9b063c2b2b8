import { type LogEntry, type LogFields, loggingService } from '../../logging/loggingService.ts';

export const warn = (message: string, fields?: LogFields): LogEntry =>
  loggingService.logWarn(message, fields, 'crash-recovery');
