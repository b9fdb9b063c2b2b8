import { backendAnswers } from '../backendAnswers.ts';
import { serverClock } from '../serverClock.ts';

export const tellOfAnswers =
  (send: typeof fetch): typeof fetch =>
  async (input, init) => {
    const reply = await send(input, init);
    // With the others something on the way may have answered in the backend's place.
    if (reply.status >= 500) return reply;
    serverClock.hear(reply.headers.get('date') ?? '');
    backendAnswers.tell();
    return reply;
  };
