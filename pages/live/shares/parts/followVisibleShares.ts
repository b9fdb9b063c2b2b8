import type { RealtimePostgresChangesPayload, SupabaseClient } from '@supabase/supabase-js';
import { serverClock } from '#core/backend/serverClock.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';

export type Row = Readonly<Record<string, unknown>>;
export type LiveShareChange = RealtimePostgresChangesPayload<Row>;
type Listener = (change?: LiveShareChange) => void;

interface Following {
  readonly listeners: Set<Listener>;
  leave(): void;
}

export const everyShare = { event: '*', schema: 'public', table: 'community_live_screen_sessions' } as const;

const followings = new WeakMap<SupabaseClient, Following>();

/**
 * Hears of every stream that changes. All listeners have one channel: a list that opens beside another one misses
 * nothing while a channel of its own would still be joining.
 */
export function followVisibleShares(client: SupabaseClient, onChange: Listener): () => void {
  const following = followings.get(client) ?? open(client);
  followings.set(client, following);
  const listener: Listener = change => onChange(change);
  following.listeners.add(listener);
  return () => {
    following.listeners.delete(listener);
    if (following.listeners.size || followings.get(client) !== following) return;
    followings.delete(client);
    following.leave();
  };
}

function open(client: SupabaseClient): Following {
  const listeners = new Set<Listener>();
  const tell: Listener = change => {
    for (const listener of listeners) listener(change);
  };
  const learnTime = serverClock.follow();
  const leave = uniqueRealtimeSubscription(
    client,
    'live-screen-sessions',
    'all',
    channel => {
      channel.on<Row>('postgres_changes', everyShare, change => {
        const wasFarOff = learnTime(change.commit_timestamp);
        tell(wasFarOff ? undefined : change);
      });
    },
    { onJoined: (_, isReturn) => isReturn && tell() },
  );
  return { listeners, leave };
}
