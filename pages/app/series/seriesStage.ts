import { createStore } from '#core/state/store.ts';

type Answer = Promise<{ readonly data: unknown; readonly error: object | null }>;

/** What the driver of a test puts on the page before it opens a screen there. */
export interface SeriesDriver {
  fixtureRootRpc(userId: string, procedure: string, given: object | null): Answer;
  fixtureCreatorRevenueRpc(userId: string): Promise<unknown>;
  fixtureQueueRpc(userId: string, procedure: string, liveSessionId: unknown): Promise<unknown>;
  fixtureAdRpc(userId: string, given: object): Promise<unknown>;
}

/** Looked up with each call, as the driver may come after the page. */
export const driver = globalThis as unknown as SeriesDriver;

/** A screen of the application. */
export type ShownScreen =
  { readonly view: 'watch' | 'studio'; readonly liveSessionId: string } | { readonly view: 'root' };

type Shown = ShownScreen | { readonly view: 'none' } | { readonly view: 'returned' };

const idOf = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;
export const broadcasterId = idOf(100);
export const channelId = idOf(103);
export const communityId = idOf(104);

/** Tells the screens that a row of their stream has changed. */
export type RowListener = (change: object) => void;

/** What one page of tests remembers. Its counters only grow. */
export function createSeriesStage() {
  const counters: Record<string, number> = {
    media: 0,
    channels: 0,
    peakChannels: 0,
    adReads: 0,
    adNone: 0,
    adImpressions: 0,
    join: 0,
    read: 0,
    leave: 0,
  };
  const channels = new Map<object, RowListener>();
  const revisions = { live_queue_revision: 0, live_ad_revision: 0 };
  const shown = createStore<Shown>({ view: 'none' });
  function noteChannels() {
    counters.channels = channels.size;
    counters.peakChannels = Math.max(counters.peakChannels ?? 0, channels.size);
  }
  return {
    shown,
    userId: '',
    hasMedia: false,
    readCounters: () => ({ ...counters }),
    count(name: string) {
      counters[name] = (counters[name] ?? 0) + 1;
    },
    join(channel: object, listener: RowListener) {
      channels.set(channel, listener);
      noteChannels();
    },
    leave(channel: object) {
      channels.delete(channel);
      noteChannels();
    },
    emit(hasAdChanged = false) {
      revisions.live_queue_revision += 1;
      if (hasAdChanged) revisions.live_ad_revision += 1;
      const row = { ...revisions, viewer_count: 0, status: 'live', updated_at: 'fixture' };
      for (const listener of channels.values()) listener({ eventType: 'UPDATE', new: row, old: {} });
    },
  };
}

export type SeriesStage = ReturnType<typeof createSeriesStage>;
