/** Waits for the work, but no longer than until the signal: then it raises the signal's reason. */
export async function raceWithAbort<Value>(signal: AbortSignal, work: PromiseLike<Value>): Promise<Value> {
  signal.throwIfAborted();
  const { promise, reject } = Promise.withResolvers<never>();
  const giveUp = () => reject(signal.reason);
  signal.addEventListener('abort', giveUp);
  try {
    return await Promise.race([work, promise]);
  } finally {
    signal.removeEventListener('abort', giveUp);
  }
}
