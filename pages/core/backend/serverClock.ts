import type { Session } from '@supabase/supabase-js';
import { readTokenClaims } from './session/accessToken.ts';

const farOff = 30_000;

/** Tells what time it is at the backend. Compare its times with this one: the clock of a computer may be minutes off. */
export function createServerClock(readOwnTime = () => Date.now()) {
  let ahead = 0;
  function learn(written: string): void {
    const time = Date.parse(written);
    if (!Number.isNaN(time)) ahead = time - readOwnTime();
  }
  return {
    /** In milliseconds since 1970. */
    now: (): number => readOwnTime() + ahead,
    /** When it was at this computer that the backend wrote down a time, for whoever counts on from there. */
    toOwnTime: (written: string): number => Date.parse(written) - ahead,
    /**
     * For whoever hears of the backend's times and compares them: call the answer with each that was written down just
     * now. It tells whether the clock was far off until then, so that what was compared has to be looked at again.
     */
    follow() {
      let known = ahead;
      return (written: string): boolean => {
        learn(written);
        const wasFarOff = Math.abs(ahead - known) > farOff;
        known = ahead;
        return wasFarOff;
      };
    },
    /**
     * Each answer of the backend says when it was written, to the second. That counts only where the clock is far off: it
     * may have been set anew since the session began.
     */
    hear(written: string): void {
      if (Math.abs(Date.parse(written) - readOwnTime() - ahead) > farOff) learn(written);
    },
    /** The same end of a session is known by both clocks: by the backend's in its token, by this computer's beside it. */
    compare({ access_token, expires_at }: Pick<Session, 'access_token' | 'expires_at'>): void {
      const end = readTokenClaims(access_token)?.exp;
      if (typeof end === 'number' && expires_at) ahead = (end - expires_at) * 1000;
    },
  };
}

export type ServerClock = ReturnType<typeof createServerClock>;

export const serverClock: ServerClock = createServerClock();
