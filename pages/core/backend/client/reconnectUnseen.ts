import type { RealtimeClient } from '@supabase/supabase-js';

const pauses = [1_000, 2_000, 5_000];
const longestPause = 10_000;
/** By then the client has let go of the old connection. */
const letGo = 500;

/**
 * The pauses before the client connects again. It never does while its page is hidden; but whoever has closed the window
 * to the tray waits for messages and calls, and small windows live on a hidden page. Then this does it.
 */
export function reconnectUnseen(
  getRealtime: () => Pick<RealtimeClient, 'connect' | 'getChannels'>,
): (tries: number) => number {
  return tries => {
    const pause = pauses[tries - 1] ?? longestPause;
    setTimeout(() => {
      const realtime = getRealtime();
      if (globalThis.document?.visibilityState === 'hidden' && realtime.getChannels().length) realtime.connect();
    }, pause + letGo);
    return pause;
  };
}
