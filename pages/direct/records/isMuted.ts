import { serverClock } from '#core/backend/serverClock.ts';

/** Whether a conversation with this end of its silence is silent. */
export const isMuted = (until: string | null | undefined, now = serverClock.now()): boolean =>
  Boolean(until && Date.parse(until) > now);
