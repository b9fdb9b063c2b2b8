/** The length of a media packet's header, with everything optional in it. */
export function headerLength(packet: Buffer): number {
  const fixed = 12 + 4 * (packet[0]! & 15);
  return packet[0]! & 16 ? fixed + 4 + 4 * packet.readUInt16BE(fixed + 2) : fixed;
}

/** The media in a packet, without what only fills it up. */
export function payloadOf(packet: Buffer): Buffer {
  const padding = packet[0]! & 32 ? packet.at(-1)! : 0;
  return packet.subarray(headerLength(packet), packet.length - padding);
}

/** What a header says under this number, in the form with one byte or with two. */
export function readExtension(packet: Buffer, id: number | undefined): Buffer | undefined {
  if (!id || !(packet[0]! & 16)) return;
  const start = 12 + 4 * (packet[0]! & 15);
  const isShort = packet.readUInt16BE(start) === 0xbede;
  const end = start + 4 + 4 * packet.readUInt16BE(start + 2);
  for (let at = start + 4; at < end; ) {
    const first = packet[at]!;
    if (first === 0) {
      at++;
      continue;
    }
    const found = isShort ? first >> 4 : first;
    const length = isShort ? (first & 15) + 1 : packet[at + 1]!;
    at += isShort ? 1 : 2;
    if (found === id) return packet.subarray(at, at + length);
    at += length;
  }
  return;
}

/** How far one 16-bit number is ahead of another, across the point where they begin anew. */
export const stepsAhead = (number: number, other: number): number => ((number - other) << 16) >> 16;
