import { createListeners } from '../state/listeners.ts';
import { networkStatusService } from './networkStatusService.ts';
import { toConnectivity } from './useAppConnectivity.ts';

/** What was asked before the connection came back, and never reached anybody, has failed by then. */
const aftermath = 16_000;

/**
 * How much of the backend can be reached; zero is nothing. Its live news and its further services count as well: a short
 * outage lies between two checks, and only the live connection notices it.
 */
export function readReach(): number {
  const snapshot = networkStatusService.getSnapshot();
  if (toConnectivity(snapshot) !== 'online') return 0;
  return 1 + Number(snapshot.realtime === 'healthy') + Number(snapshot.product === 'ONLINE');
}

const listeners = createListeners<void>();
let followers = 0;
let reach = 0;
let later: ReturnType<typeof setTimeout> | undefined;
let stopFollowing: (() => void) | undefined;

/**
 * Tells each time that more of the backend can be reached than before, and once more a little later: then what has failed is
 * worth another try. Answers the function that ends it.
 */
export function onReturn(listener: () => void): () => void {
  if (!followers) {
    reach = readReach();
    stopFollowing = networkStatusService.subscribe(follow);
  }
  followers += 1;
  const stop = listeners.add(listener);
  return () => {
    stop();
    followers -= 1;
    if (followers) return;
    clearTimeout(later);
    stopFollowing?.();
  };
}

function follow(): void {
  const before = reach;
  reach = readReach();
  if (reach <= before) return;
  listeners.tell();
  clearTimeout(later);
  later = setTimeout(() => reach && listeners.tell(), aftermath);
}
