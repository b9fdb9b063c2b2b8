import { backendAnswers } from '../backendAnswers.ts';

export const tellOfAnswers =
  (send: typeof fetch): typeof fetch =>
  async (input, init) => {
    const reply = await send(input, init);
    // With the others something on the way may have answered in the backend's place.
    if (reply.status < 500) backendAnswers.tell();
    return reply;
  };
