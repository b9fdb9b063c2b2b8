import { kept } from '#shell/kernel/kept.ts';

/** In milliseconds. The backend refuses what is written in a closed channel at about the time when it tells that it is closed. */
const sameNews = 60_000;

/** The messages whose words a notice has just offered to their writer, by `clientMessageId`. */
export const returnedMessages = kept('returnedMessages', () => {
  const times = new Map<string, number>();
  return {
    add: (id: string) => void times.set(id, Date.now()),
    has: (id: string) => Date.now() - (times.get(id) ?? 0) <= sameNews,
  };
});
