import { EdgeRouteError } from './edgeRouteError.ts';

/** Ends with the promise or with the signal, whichever comes first. */
export async function untilAborted<T>(promise: Promise<T>, signal: AbortSignal): Promise<T> {
  signal.throwIfAborted();
  const { promise: aborted, reject } = Promise.withResolvers<never>();
  const abort = () => reject(signal.reason);
  signal.addEventListener('abort', abort, { once: true });
  try {
    return await Promise.race([promise, aborted]);
  } finally {
    signal.removeEventListener('abort', abort);
  }
}

/** Fails as soon as the body is longer than the limit, and then leaves the rest of it unread. */
export async function readBodyWithLimit(
  body: ReadableStream<Uint8Array<ArrayBuffer>>,
  limit: number,
  signal: AbortSignal,
): Promise<Uint8Array> {
  const chunks: Uint8Array<ArrayBuffer>[] = [];
  let size = 0;
  const collector = new WritableStream<Uint8Array<ArrayBuffer>>({
    write(chunk) {
      size += chunk.length;
      if (size > limit) throw new EdgeRouteError('BODY_TOO_LARGE');
      chunks.push(chunk);
    },
  });
  await body.pipeTo(collector, { signal });
  return new Uint8Array(await new Blob(chunks).arrayBuffer());
}
