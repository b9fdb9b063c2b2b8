/** Where a picture's head has its number and the number of its base layer, if at all, and where the head ends. */
function readHead(payload: Buffer): { picture: number; base: number; end: number } {
  const head = { picture: 0, base: 0, end: 1 };
  if (!(payload[0]! & 128)) return head;
  const flags = payload[1]!;
  let at = 2;
  if (flags & 128) {
    head.picture = at;
    at += payload[at]! & 128 ? 2 : 1;
  }
  if (flags & 64) head.base = at++;
  if (flags & 48) at++;
  head.end = at;
  return head;
}

const isLong = (payload: Buffer, at: number) => (payload[at]! & 128) !== 0;
const readPicture = (payload: Buffer, at: number) =>
  isLong(payload, at) ? payload.readUInt16BE(at) & 0x7fff : payload[at]! & 127;

/** Whether a picture begins here that can be shown without any before it. */
export const startsKeyframe = (payload: Buffer): boolean =>
  payload.length > 0 && (payload[0]! & 0x17) === 0x10 && !(payload[readHead(payload).end]! & 1);

/** Keeps the numbers of pictures without a gap when another layer takes over. */
export function createPictureNumbers() {
  const last = { picture: 0, base: 0 };
  const shift = { picture: 0, base: 0 };
  return {
    /** The pictures that follow are of another layer than those before. */
    goOnWith(payload: Buffer) {
      const { picture, base } = readHead(payload);
      shift.picture = picture ? last.picture + 1 - readPicture(payload, picture) : 0;
      shift.base = base ? last.base + 1 - payload[base]! : 0;
    },
    renumber(original: Buffer): Buffer {
      const payload = shift.picture || shift.base ? Buffer.from(original) : original;
      const { picture, base } = readHead(payload);
      if (picture) {
        last.picture = (readPicture(payload, picture) + shift.picture) & 0x7fff;
        if (isLong(payload, picture)) payload.writeUInt16BE(last.picture | 0x8000, picture);
        else payload[picture] = last.picture & 127;
      }
      if (base) payload[base] = last.base = (payload[base]! + shift.base) & 255;
      return payload;
    },
  };
}
