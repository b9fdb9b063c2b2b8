import { app } from 'electron';

/** What happened to the host's processes. Holds nothing that a person wrote. */
export interface ProcessHealthEvent {
  /** On a clock that never jumps. */
  atMs: number;
  kind:
    | ('main_process_started' | 'window_created' | 'renderer_crash' | 'gpu_process_crash')
    | ('preload_failure' | 'ipc' | 'ipc_failure');
  operation?: TimedOperation;
  result?: 'success' | 'error';
  durationMs?: number;
  reason?: string;
  exitCode?: number;
  processType?: string;
}

type TimedOperation = 'screen_source_enumeration' | 'desktop_update' | 'external_link' | 'notification_show';

const mostHeld = 64;
const events: ProcessHealthEvent[] = [];

function record(event: Omit<ProcessHealthEvent, 'atMs'>) {
  events.push({ atMs: Math.round(performance.now()), ...event });
  if (events.length > mostHeld) events.shift();
}

/** The oldest first. */
export const getMainProcessEvents = (): ProcessHealthEvent[] => events.map(event => ({ ...event }));

export const noteMainProcessEvent = (kind: 'main_process_started' | 'window_created') => record({ kind });
export const notePreloadFailure = () => record({ kind: 'preload_failure', result: 'error' });

export function followProcesses() {
  noteMainProcessEvent('main_process_started');
  app.on('render-process-gone', (_event, _page, details) => noteProcessGone('renderer', details));
  app.on('child-process-gone', (_event, details) => noteProcessGone(details.type, details));
}

const isPlainWord = (text: string) => /^[\w.:-]{1,64}$/.test(text);

export function noteProcessGone(processType: string, { reason, exitCode }: { reason: string; exitCode: number }) {
  record({
    kind: processType.toLowerCase() === 'gpu' ? 'gpu_process_crash' : 'renderer_crash',
    processType: isPlainWord(processType) ? processType : 'unknown',
    ...(isPlainWord(reason) && { reason }),
    exitCode,
  });
}

/** Keeps how long something took that the platform does for the host. */
export async function timeIpc<Result>(operation: TimedOperation, run: () => Result): Promise<Awaited<Result>> {
  const start = performance.now();
  const note = (result: 'success' | 'error') =>
    record({
      kind: result === 'success' ? 'ipc' : 'ipc_failure',
      operation,
      result,
      durationMs: Math.round(performance.now() - start),
    });
  try {
    const answer = await run();
    note('success');
    return answer;
  } catch (error) {
    note('error');
    throw error;
  }
}
