/*
 * Relays inserts, updates and deletes in the sessions table to the listeners of one shared
 * channel. A change first passes through the server clock, then reaches the listeners. They are
 * also called without a change, after a rejoin for one, and then know only that something may have
 * happened.
 */
import type { RealtimePostgresChangesPayload } from '@supabase/supabase-js';
import { serverClock } from '#core/backend/serverClock.ts';
import { shareChannel } from '#core/realtime/shareChannel.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';

export type Row = Readonly<Record<string, unknown>>;
export type LiveShareChange = RealtimePostgresChangesPayload<Row>;

interface ShareListener {
  onChange(change?: LiveShareChange): void;
}

export const everyShare = { event: '*', schema: 'public', table: 'community_live_screen_sessions' } as const;

/** Hears of every stream that changes. */
export const followVisibleShares = shareChannel<ShareListener>((client, listeners) => {
  function tell(change?: LiveShareChange): void {
    for (const listener of listeners) listener.onChange(change);
  }
  const learnTime = serverClock.follow();
  return uniqueRealtimeSubscription(
    client,
    'live-screen-sessions',
    'all',
    channel => {
      channel.on<Row>('postgres_changes', everyShare, change => {
        // The clock takes in the commit time before listeners run. When it answers true, they're
        // told without the change itself.
        const wasFarOff = learnTime(change.commit_timestamp);
        tell(wasFarOff ? undefined : change);
      });
    },
    { onJoined: (_, isReturn) => isReturn && tell() },
  );
});
