/** The host lets two films through at a time and refuses a third. */
const mostAtOnce = 2;

interface Wish {
  begin(): void;
  drop(): void;
  readonly signal: AbortSignal | undefined;
}

/**
 * One line for all films of the page. The newest wish is served first, and one that nobody waits for any more not at all.
 * What has begun keeps its place until it is answered, since nothing can tell the host to stop.
 */
export function createClipDownloads() {
  const waiting: Wish[] = [];
  let running = 0;

  function serveNext(): void {
    while (running < mostAtOnce) {
      const wish = waiting.pop();
      if (!wish) return;
      if (wish.signal?.aborted) wish.drop();
      else wish.begin();
    }
  }

  /** Null for a wish that was dropped. */
  return <Film>(download: () => Promise<Film>, signal?: AbortSignal): Promise<Film | null> =>
    new Promise((resolve, reject) => {
      waiting.push({
        signal,
        drop: () => resolve(null),
        begin() {
          running += 1;
          download()
            .then(resolve, reject)
            .finally(() => {
              running -= 1;
              serveNext();
            });
        },
      });
      serveNext();
    });
}
