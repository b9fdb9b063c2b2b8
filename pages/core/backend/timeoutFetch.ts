const defaultTimeout = 15_000;
const longestTimeout = 120_000;

export interface TimeoutOptions {
  /** Another time-out for a request: nothing for the default, null for none at all. */
  requestTimeoutMs?(input: RequestInfo | URL, init?: RequestInit): number | null | undefined;
}

/** Gives up on requests that take too long. Without a base it uses the page's HTTP client as it is at each call. */
export function createTimeoutFetch(
  timeoutMs = defaultTimeout,
  base?: typeof fetch,
  { requestTimeoutMs }: TimeoutOptions = {},
): typeof fetch {
  checkTimeout(timeoutMs);
  return async (input, init) => {
    const chosen = requestTimeoutMs?.(input, init);
    const timeout = chosen === undefined ? timeoutMs : chosen;
    const signals = [input instanceof Request ? input.signal : null, init?.signal];
    if (timeout !== null) signals.push(AbortSignal.timeout(checkTimeout(timeout)));
    const signal = AbortSignal.any(signals.filter(part => part != null));
    return (base ?? globalThis.fetch)(input, { ...init, signal });
  };
}

function checkTimeout(timeout: number): number {
  if (Number.isInteger(timeout) && timeout >= 1 && timeout <= longestTimeout) return timeout;
  throw new RangeError('HTTP timeout must be an integer between 1 and 120000 milliseconds.');
}
