/** One picture or 20 milliseconds of sound, as they were encoded. */
export interface FilmFrame {
  readonly isVideo: boolean;
  /** In milliseconds from the beginning. */
  readonly time: number;
  readonly data: Buffer;
}

const ids = { segment: 0x18538067, cluster: 0x1f43b675, time: 0xe7, simpleBlock: 0xa3, group: 0xa0, block: 0xa1 };
const containers: readonly number[] = [ids.segment, ids.cluster, ids.group];

/** Numbers begin with as many zeros as they have further bytes. The size of an element is told without that mark. */
function readNumber(film: Buffer, at: number, keepsMark: boolean): { value: number; end: number } {
  const length = Math.clz32(film[at]!) - 23;
  let value = keepsMark ? film[at]! : film[at]! & (255 >> length);
  for (const byte of film.subarray(at + 1, at + length)) value = 256 * value + byte;
  return { value, end: at + length };
}

/** Takes a WebM film apart whose first track is its picture (VP8) and whose second is its sound (Opus). */
export function readFilm(film: Buffer): readonly FilmFrame[] {
  const frames: FilmFrame[] = [];
  let clusterTime = 0;
  function read(from: number, to: number) {
    for (let at = from; at < to; ) {
      const id = readNumber(film, at, true);
      const size = readNumber(film, id.end, false);
      const end = size.end + size.value;
      if (containers.includes(id.value)) read(size.end, Math.min(end, to));
      if (id.value === ids.time) clusterTime = film.readUIntBE(size.end, size.value);
      if (id.value === ids.simpleBlock || id.value === ids.block) {
        const time = clusterTime + film.readInt16BE(size.end + 1);
        frames.push({ isVideo: (film[size.end]! & 127) === 1, time, data: film.subarray(size.end + 4, end) });
      }
      at = end;
    }
  }
  read(0, film.length);
  return frames.sort((one, other) => one.time - other.time);
}
