import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export interface PinnedMessage {
  readonly id: string;
  readonly excerpt?: string | undefined;
}

/** The one message that stands above a channel. */
export interface ChannelPin extends ReadableStore<PinnedMessage | null> {
  /** Of two changes at the same time the second is refused. */
  setPin(messageId: string, pinned: boolean): Promise<ServiceResult>;
  refresh(): void;
  leave(): void;
}

const pollPause = 8_000;
const refused = failure('REQUEST_FAILED', 'The pinned message could not be changed.');

/** The backend tells nobody of pins, so whoever looks at the channel asks. */
export function followPin(client: SupabaseClient, channelId: string): ChannelPin {
  const pin = createStore<PinnedMessage | null>(null);
  let latestRead = 0;
  let isChanging = false;
  let hasLeft = false;

  /** Undefined when it isn't known. */
  async function read(): Promise<PinnedMessage | null | undefined> {
    latestRead += 1;
    const own = latestRead;
    const { data, error } = await client.rpc('read_channel_message_pin_v1', { target_channel_id: channelId });
    if (own !== latestRead || hasLeft || error) return undefined;
    pin.set(toPinnedMessage(data));
    return pin.getSnapshot();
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
      if (isChanging || hasLeft) return refused;
      isChanging = true;
      // What is being read now doesn't know of the change.
      latestRead += 1;
      const change = { target_channel_id: channelId, target_message_id: messageId, pinned };
      const answer = await ask(
        () => client,
        client => client.rpc('set_channel_message_pin_v1', change),
        refused,
        isDone => isDone === true || undefined,
      );
      isChanging = false;
      const shown = hasLeft ? undefined : await read();
      // Some backends store it, and don't say afterwards which message it is.
      return answer.ok && pinned && shown === null ? failure('NOT_OFFERED') : answer;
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
  if (!isRecord(reply)) return null;
  const id = reply.message_id ?? reply.messageId ?? reply.id;
  return typeof id === 'string' ? { id, ...(typeof reply.excerpt === 'string' && { excerpt: reply.excerpt }) } : null;
}
