/**
 * Runs `refresh` when asked to, but never twice at once: whoever asks meanwhile waits until it has run once more. `pause`
 * is how long it rests after each time.
 */
export function createRefresh(refresh: () => Promise<void>, pause = 0): () => Promise<void> {
  let isAsked = false;
  let running: Promise<void> | undefined;
  async function run(): Promise<void> {
    try {
      while (isAsked) {
        isAsked = false;
        await refresh();
        if (pause) await new Promise(done => setTimeout(done, pause));
      }
    } finally {
      running = undefined;
    }
  }
  return () => {
    isAsked = true;
    if (running) return running;
    const { promise, resolve } = Promise.withResolvers<void>();
    // Known before it begins, as `refresh` may itself lead to the next question.
    running = promise;
    resolve(run());
    return promise;
  };
}
