import type { RealtimePostgresChangesPayload } from '@supabase/supabase-js';
import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';

type Row = Readonly<Record<string, unknown>>;
export type LiveShareChange = RealtimePostgresChangesPayload<Row>;

/** Each is called when something of its subject may have changed. */
export interface LiveShareListeners {
  /** What the stream is called, and whether it goes on. */
  onSessionChange(): void;
  /** Who watches, who waits, and how it stands. */
  onLiveStateChange?(): void;
  onAdRevisionChange?(): void;
}

const everyShare = { event: '*', schema: 'public', table: 'community_live_screen_sessions' } as const;

export const createChanges = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** Without a change something may have happened while there was no connection. */
  subscribeToVisibleLiveShares(listener: (change?: LiveShareChange) => void): () => void {
    const client = getClient();
    if (!client) return () => {};
    return uniqueRealtimeSubscription(
      client,
      'live-screen-sessions',
      'all',
      channel => {
        channel.on<Row>('postgres_changes', everyShare, change => {
          serverClock.learn(change.commit_timestamp);
          listener(change);
        });
      },
      { onJoined: (_, isReturn) => isReturn && listener() },
    );
  },

  subscribeToLiveShareSession(id: string, listeners: LiveShareListeners): () => void {
    const client = getClient();
    if (!client || !id.trim()) return () => {};
    const tellAll = () => {
      listeners.onSessionChange();
      listeners.onLiveStateChange?.();
      listeners.onAdRevisionChange?.();
    };
    // The old row of a change holds nothing but its key.
    const seen = new Map<string, string>();
    const hasChanged = (...[subject, value]: [subject: string, value: unknown]) => {
      const written = JSON.stringify(value);
      if (written === undefined || seen.get(subject) === written) return false;
      seen.set(subject, written);
      return true;
    };
    return uniqueRealtimeSubscription(
      client,
      'live-screen-session',
      id,
      channel => {
        channel.on<Row>('postgres_changes', { ...everyShare, filter: `id=eq.${id}` }, change => {
          serverClock.learn(change.commit_timestamp);
          // Deletions come unfiltered.
          if (change.eventType === 'DELETE' && change.old.id !== id) return;
          if (change.eventType !== 'UPDATE') return tellAll();
          const { live_ad_revision, live_queue_revision, viewer_count, status, updated_at } = change.new;
          if (hasChanged('ads', live_ad_revision)) listeners.onAdRevisionChange?.();
          if (hasChanged('state', [live_queue_revision, viewer_count, status])) listeners.onLiveStateChange?.();
          if (hasChanged('session', updated_at)) listeners.onSessionChange();
        });
      },
      {
        onJoined(_, isReturn) {
          if (isReturn) return tellAll();
          listeners.onLiveStateChange?.();
          listeners.onAdRevisionChange?.();
        },
      },
    );
  },
});
