import { EdgeRouteError } from './edgeRouteError.ts';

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
