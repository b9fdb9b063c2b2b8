let isLeaving = false;
const follow = ({ type }: Event) => {
  isLeaving = type === 'pagehide';
};
for (const event of ['pagehide', 'pageshow']) globalThis.addEventListener?.(event, follow, { capture: true });

/** For what waits to be sent: while the page goes away there is no time for that. */
export const untilLeaving = (): Promise<void> =>
  new Promise(resolve => {
    if (isLeaving) resolve();
    else globalThis.addEventListener?.('pagehide', () => resolve(), { once: true });
  });

/** The page's HTTP client. What a page still says while it goes away reaches the server all the same. */
export const lastingFetch: typeof fetch = (input, init) =>
  globalThis.fetch(input, isLeaving ? { ...init, keepalive: true } : init);
