import type { SupabaseClient } from '@supabase/supabase-js';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { isRecord } from '#core/values/isRecord.ts';

export interface PinnedMessage {
  readonly id: string;
  readonly excerpt?: string;
}

/** The one message that stands above a channel. */
export interface ChannelPin extends ReadableStore<PinnedMessage | null> {
  /** Answers whether it was done. Of two changes at the same time the second is refused. */
  setPin(messageId: string, pinned: boolean): Promise<boolean>;
  refresh(): void;
  leave(): void;
}

const pollPause = 8_000;

/** The backend tells nobody of pins, so whoever looks at the channel asks. */
export function followPin(client: SupabaseClient, channelId: string): ChannelPin {
  const pin = createStore<PinnedMessage | null>(null);
  let latestRead = 0;
  let isChanging = false;
  let hasLeft = false;

  async function read(): Promise<void> {
    latestRead += 1;
    const own = latestRead;
    const { data, error } = await client.rpc('read_channel_message_pin_v1', { target_channel_id: channelId });
    if (own === latestRead && !hasLeft && !error) pin.set(toPinnedMessage(data));
  }

  const refresh = () => {
    if (!isChanging && document.visibilityState === 'visible') void read();
  };
  refresh();
  const timer = setInterval(refresh, pollPause);
  const ended = new AbortController();
  document.addEventListener('visibilitychange', refresh, { signal: ended.signal });
  window.addEventListener('focus', refresh, { signal: ended.signal });

  return {
    getSnapshot: pin.getSnapshot,
    subscribe: pin.subscribe,
    async setPin(messageId, pinned) {
      if (isChanging || hasLeft) return false;
      isChanging = true;
      // What is being read now doesn't know of the change.
      latestRead += 1;
      const { data, error } = await client.rpc('set_channel_message_pin_v1', {
        target_channel_id: channelId,
        target_message_id: messageId,
        pinned,
      });
      isChanging = false;
      if (!hasLeft) await read();
      return !error && data === true;
    },
    refresh,
    leave() {
      hasLeft = true;
      clearInterval(timer);
      ended.abort();
    },
  };
}

function toPinnedMessage(reply: unknown): PinnedMessage | null {
  if (!isRecord(reply) || typeof reply.message_id !== 'string') return null;
  return { id: reply.message_id, ...(typeof reply.excerpt === 'string' && { excerpt: reply.excerpt }) };
}
