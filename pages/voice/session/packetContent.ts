import { isRecord } from '#core/values/isRecord.ts';

/** What a small message between those in a room says. */
export const writePacket = (content: object): Uint8Array => new TextEncoder().encode(JSON.stringify(content));

/** Undefined for what says nothing: anybody in the room may send anything. */
export function readPacket(payload: Uint8Array): Record<string, unknown> | undefined {
  try {
    const content: unknown = JSON.parse(new TextDecoder().decode(payload));
    return isRecord(content) ? content : undefined;
  } catch {
    return undefined;
  }
}
