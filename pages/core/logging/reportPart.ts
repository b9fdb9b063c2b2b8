import { loggingService } from './loggingService.ts';

/** Tells the log that a part of the window has failed. */
export const reportPart = (failure: unknown, part: string): void =>
  void loggingService.captureException(failure, { source: part });
