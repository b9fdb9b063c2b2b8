import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type ChannelEmoji, channelEmojis } from './channelEmojis.ts';

/** Shorter than the addresses work. */
const freshness = 100_000;

/** The emojis of paid channels that stand in texts, each asked for once while its picture can be loaded. */
export const channelEmojiPictures = kept('channelEmojiPictures', ({ use }) => {
  const known = createStore<ReadonlyMap<string, ChannelEmoji>>(new Map());
  const asked = new Map<string, number>();
  let waiting: string[] = [];

  async function readWaiting(): Promise<void> {
    // The texts of a list ask one by one, in the same moment.
    await null;
    const wanted = waiting;
    waiting = [];
    const found = await use(channelEmojis).find(wanted);
    known.update(before => new Map([...before, ...found.map(emoji => [emoji.id, emoji] as const)]));
    // Without a connection nothing is found, and nothing says so. Those without a picture are known: they aren't for everybody.
    for (const id of wanted) if (!found.some(emoji => emoji.id === id)) asked.delete(id);
  }
  return {
    getSnapshot: known.getSnapshot,
    subscribe: known.subscribe,
    look(id: string): void {
      if (Date.now() - (asked.get(id) ?? 0) < freshness) return;
      asked.set(id, Date.now());
      if (waiting.push(id) === 1) void readWaiting();
    },
  };
});
