const pause = 5_000;

/** For whoever has to be heard by the backend and wasn't: resolves after a moment, at once when the network is back. */
export function untilNextAttempt(): Promise<void> {
  return new Promise(resolve => {
    const timer = setTimeout(end, pause);
    addEventListener('online', end);
    function end() {
      clearTimeout(timer);
      removeEventListener('online', end);
      resolve();
    }
  });
}
