import type { SupabaseClient } from '@supabase/supabase-js';
import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { shareChannel } from '#core/realtime/shareChannel.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { isEndedLiveStatus } from '../liveScreenShareLiveness.ts';
import { everyShare, followVisibleShares, type LiveShareChange, type Row } from './followVisibleShares.ts';

/** Each is called when something of its subject may have changed. */
export interface LiveShareListeners {
  /** What the stream is called, and whether it goes on. */
  onSessionChange?(): void;
  /** Who watches, who waits, and how it stands. */
  onLiveStateChange?(): void;
  onAdRevisionChange?(): void;
  /** What its viewers give, and whether they can. */
  onGiftChange?(): void;
  /** It may be over. */
  onEnd?(): void;
}

/** Of these everybody hears once when they begin to listen. */
const atFirst = ['onLiveStateChange', 'onAdRevisionChange', 'onGiftChange'] as const;

const summarize = ({ viewer_count, status, updated_at, live_queue_revision, ...revisions }: Row) => ({
  ads: revisions.live_ad_revision,
  gifts: revisions.live_gift_revision,
  state: [live_queue_revision, viewer_count, status].join(),
  isOver: isEndedLiveStatus(String(status)),
  session: updated_at,
});

/** Follows one stream for all in this page who want to know of it: each viewer costs the backend one channel. */
function followStream(
  client: SupabaseClient,
  listeners: ReadonlySet<LiveShareListeners>,
  id: string,
  onBegun: () => void,
) {
  const tell = (...names: readonly (keyof LiveShareListeners)[]) => {
    for (const listener of [...listeners]) for (const name of names) listener[name]?.();
  };
  const tellAll = () => tell('onSessionChange', ...atFirst, 'onEnd');
  // The old row of a change holds nothing but its key.
  let seen: Partial<ReturnType<typeof summarize>> = {};
  let isOver = false;
  /** Learns how it stands before the others read it, so that the first sign of life tells them no news. */
  async function begin(): Promise<void> {
    // Whole rows: a column that a backend doesn't have would refuse all the others with it.
    const { data } = await client.from(everyShare.table).select().eq('id', id).maybeSingle();
    if (data) seen = { ...summarize(data), ...seen };
    if (isOver) return;
    onBegun();
    tell(...atFirst);
  }
  const learnTime = serverClock.follow();
  const leave = uniqueRealtimeSubscription(
    client,
    'live-screen-session',
    id,
    channel => {
      channel.on<Row>('postgres_changes', { ...everyShare, filter: `id=eq.${id}` }, change => {
        const wasFarOff = learnTime(change.commit_timestamp);
        // Deletions come unfiltered.
        if (change.eventType === 'DELETE' && change.old.id !== id) return;
        if (change.eventType !== 'UPDATE' || wasFarOff) return tellAll();
        const last = seen;
        const next = summarize(change.new);
        seen = next;
        if (last.ads !== next.ads) tell('onAdRevisionChange');
        if (last.gifts !== next.gifts) tell('onGiftChange');
        if (last.state !== next.state) tell('onLiveStateChange');
        if (last.session !== next.session) tell('onSessionChange');
        if (next.isOver && !last.isOver) tell('onEnd');
      });
    },
    { onJoined: (_, isReturn) => (isReturn ? tellAll() : void begin()) },
  );
  return () => {
    isOver = true;
    leave();
  };
}

export function createChanges({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  /** Those streams of which everybody has had the first news. */
  const begun = new Set<string>();
  const follow = shareChannel<LiveShareListeners, string>((client, listeners, id) => {
    const leave = followStream(client, listeners, id, () => begun.add(id));
    return () => {
      begun.delete(id);
      leave();
    };
  });
  return {
    /** Without a change, something may have happened while there was no connection, or the clock was wrong until now. */
    subscribeToVisibleLiveShares(listener: (change?: LiveShareChange) => void): () => void {
      const client = getClient();
      return client ? followVisibleShares(client, { onChange: listener }) : () => {};
    },

    subscribeToLiveShareSession(id: string, listeners: LiveShareListeners): () => void {
      const client = getClient();
      if (!client || !id.trim()) return () => {};
      const leave = follow(client, listeners, id);
      if (begun.has(id)) for (const name of atFirst) listeners[name]?.();
      return leave;
    },
  };
}
