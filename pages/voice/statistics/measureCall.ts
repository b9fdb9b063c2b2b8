import { mediaDiagnosticsStore } from './mediaDiagnostics.ts';
import type { MediaStatsSample } from './mediaStatsSample.ts';

/** Two seconds are compared with each other. */
const longestMs = 5_000;

/** Has a running call measured for a moment, as while somebody looks at the figures. Answers what was found by then. */
export async function measureCall(): Promise<readonly MediaStatsSample[]> {
  const { promise, resolve } = Promise.withResolvers<void>();
  const timer = setTimeout(resolve, longestMs);
  const stop = mediaDiagnosticsStore.subscribe(({ samples }) => {
    if (samples.some(({ status }) => status === 'measured')) resolve();
  });
  await promise;
  stop();
  clearTimeout(timer);
  return mediaDiagnosticsStore.getSnapshot().samples;
}
