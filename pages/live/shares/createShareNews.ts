import type { LiveScreenShareService } from './liveScreenShareService.ts';

type Change = Parameters<Parameters<LiveScreenShareService['subscribeToVisibleLiveShares']>[0]>[0];

/**
 * Tells whether a list of streams has to be read again. Each stream changes several times a minute, with every sign of
 * life and every viewer: for all who look at a list these would be far more questions than answers.
 */
export function createShareNews(): (change: Change) => boolean {
  const seen = new Map<unknown, unknown>();
  return change => {
    if (change?.eventType !== 'UPDATE') return true;
    const { id, updated_at } = change.new;
    if (seen.get(id) === updated_at) return false;
    seen.set(id, updated_at);
    return true;
  };
}
