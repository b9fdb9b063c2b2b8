import type { Session } from '@supabase/supabase-js';
import { readTokenClaims } from './session/accessToken.ts';

/** Tells what time it is at the backend. Compare its times with this one: the clock of a computer may be minutes off. */
export function createServerClock(readOwnTime: () => number = Date.now) {
  let ahead = 0;
  return {
    /** In milliseconds since 1970. */
    now: (): number => readOwnTime() + ahead,
    /** A time that the backend has written down just now. */
    learn(written: string): void {
      const time = Date.parse(written);
      if (!Number.isNaN(time)) ahead = time - readOwnTime();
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
