import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { isRecentTimestamp } from '#core/realtime/realtimeDeduplication.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { isRecord } from '#core/values/isRecord.ts';

/** The ids of those who are typing. What else they send of themselves is nobody's word but theirs. */
export interface Typing extends ReadableStore<readonly string[]> {
  sendTypingStart(): void;
  sendTypingStop(): void;
  leave(): void;
}

interface TypingPlan {
  /** The private realtime channel of the place. */
  topic: string;
  userId: string;
  /** Older clients show it. */
  getDisplayName(): string;
  /** Channels write the time as a text, conversations count milliseconds. Clients ignore what comes in another form. */
  countsMilliseconds?: boolean;
  /** In milliseconds. Whoever types says so again and again; somebody who falls silent for so long has stopped. */
  lifetime?: number;
  /** Hears what else is told there. */
  listen?(channel: RealtimeChannel): void;
}

/** Tells the others in a place that the person is typing, and hears who else is. */
export function followTyping(client: SupabaseClient, plan: TypingPlan): Typing {
  const { topic, userId, getDisplayName, countsMilliseconds = false, lifetime = 6_000 } = plan;
  const typing = createStore<readonly string[]>([]);
  const endings = new Map<string, number>();
  const latest = new Map<string, number>();
  let joined: RealtimeChannel | undefined;
  let isTyping = false;
  let lastStart = 0;

  function show(): void {
    const ids = [...endings.keys()];
    typing.update(known => (known.length === ids.length && known.every(id => endings.has(id)) ? known : ids));
  }

  function hear({ payload }: { payload: unknown }): void {
    if (!isRecord(payload) || typeof payload.userId !== 'string' || typeof payload.isTyping !== 'boolean') return;
    const sentAt = typeof payload.sentAt === 'number' ? payload.sentAt : Date.parse(String(payload.sentAt));
    const other = payload.userId;
    if (other === userId || Number.isNaN(sentAt) || sentAt < (latest.get(other) ?? 0)) return;
    latest.set(other, sentAt);
    if (payload.isTyping) endings.set(other, Date.now() + lifetime);
    else endings.delete(other);
    show();
  }

  function send(): void {
    lastStart = isTyping ? Date.now() : 0;
    const sentAt = countsMilliseconds ? Date.now() : new Date().toISOString();
    const payload = { userId, displayName: getDisplayName(), isTyping, sentAt };
    void joined?.send({ type: 'broadcast', event: 'typing', payload });
  }

  const sweep = setInterval(() => {
    for (const [id, end] of endings) if (end <= Date.now()) endings.delete(id);
    show();
  }, lifetime / 4);
  const close = keepChannel(client, {
    name: topic,
    config: { private: true, broadcast: { self: false } },
    listen(channel) {
      channel.on('broadcast', { event: 'typing' }, hear);
      plan.listen?.(channel);
    },
    onStatus(status) {
      if (status !== 'connected') joined = undefined;
    },
    onJoined(channel) {
      joined = channel;
      if (isTyping) send();
    },
  });

  return {
    getSnapshot: typing.getSnapshot,
    subscribe: typing.subscribe,
    sendTypingStart() {
      isTyping = true;
      if (!isRecentTimestamp(lastStart)) send();
    },
    sendTypingStop() {
      if (!isTyping) return;
      isTyping = false;
      send();
    },
    leave() {
      clearInterval(sweep);
      // Who never typed says nothing: not even that they were here.
      if (isTyping) {
        isTyping = false;
        send();
      }
      close();
    },
  };
}
