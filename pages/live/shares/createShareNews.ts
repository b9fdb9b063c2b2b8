import type { LiveScreenShareService } from './liveScreenShareService.ts';

type Change = Parameters<Parameters<LiveScreenShareService['subscribeToVisibleLiveShares']>[0]>[0];

/** Within so many milliseconds of its last change in name or state, a stream has just changed. */
const justNow = 2_000;

/**
 * Tells whether a list of streams has to be read again. Each stream changes several times a minute, with every sign of
 * life and every viewer: for all who look at a list these would be far more questions than answers.
 */
export function createShareNews(): (change: Change) => boolean {
  const seen = new Map<unknown, unknown>();
  return change => {
    if (change?.eventType !== 'UPDATE') return true;
    const { id, updated_at } = change.new;
    // Of a stream that hasn't been heard of yet the backend's own times tell.
    const age = Date.parse(change.commit_timestamp) - Date.parse(String(updated_at));
    const isNews = seen.has(id) ? seen.get(id) !== updated_at : !(age > justNow);
    seen.set(id, updated_at);
    return isNews;
  };
}
