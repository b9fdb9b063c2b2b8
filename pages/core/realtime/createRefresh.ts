/** Runs `refresh` when asked to, but never twice at once nor sooner than `pause` after the last time. */
export function createRefresh(refresh: () => Promise<void>, pause: number): () => Promise<void> {
  let isAsked = false;
  let isRunning = false;
  return async () => {
    isAsked = true;
    if (isRunning) return;
    isRunning = true;
    try {
      while (isAsked) {
        isAsked = false;
        await refresh();
        await new Promise(done => setTimeout(done, pause));
      }
    } finally {
      isRunning = false;
    }
  };
}
