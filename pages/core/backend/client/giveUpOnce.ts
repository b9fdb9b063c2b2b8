/**
 * The client would ask three times more after a time-out of ours, and people would wait a minute to hear that nothing
 * comes. Only what was aborted isn't repeated.
 */
export const giveUpOnce =
  (send: typeof fetch): typeof fetch =>
  async (input, init) => {
    try {
      return await send(input, init);
    } catch (error) {
      const isLate = error instanceof DOMException && error.name === 'TimeoutError';
      throw isLate ? new DOMException(error.message, 'AbortError') : error;
    }
  };
