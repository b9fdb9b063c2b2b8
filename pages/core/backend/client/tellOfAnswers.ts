import { backendAnswers } from '../backendAnswers.ts';
import { serverClock } from '../serverClock.ts';

/** An answer that took longer may have waited in a computer that was asleep. */
const longestWay = 10_000;

export const tellOfAnswers =
  (send: typeof fetch): typeof fetch =>
  async (input, init) => {
    const begun = Date.now();
    const reply = await send(input, init);
    // With the others something on the way may have answered in the backend's place.
    if (reply.status >= 500) return reply;
    // What is only read may come from a cache, with the time at which it went there.
    const isFresh = init?.method === 'POST' && Date.now() - begun < longestWay;
    if (isFresh) serverClock.hear(reply.headers.get('date') ?? '');
    backendAnswers.tell();
    return reply;
  };
