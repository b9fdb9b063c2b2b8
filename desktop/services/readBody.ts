import { TransportFailure } from './TransportFailure.ts';

/** Reads a reply to its end, or fails as soon as it is longer than the limit in bytes. */
export async function readBody(response: Response, limit: number, signal: AbortSignal): Promise<Buffer> {
  const chunks: Uint8Array[] = [];
  let size = 0;
  const collector = new WritableStream<Uint8Array>({
    write(chunk) {
      size += chunk.length;
      if (size > limit) throw new TransportFailure('RESPONSE_TOO_LARGE');
      chunks.push(chunk);
    },
  });
  await response.body?.pipeTo(collector, { signal });
  return Buffer.concat(chunks);
}
