import { randomInt } from 'node:crypto';
import { createLayer } from './layer.ts';
import { createPublishedTrack, type PublishedTrack } from './publishedTrack.ts';
import type { FilmFrame } from './readFilm.ts';

/** What fits into one packet of the network. */
const mostBytes = 1_100;
/** The length of one piece of sound, in milliseconds. */
const step = 20;

/** Sends what a client would, but from a film: numbered packets, and pictures in pieces. */
function createSender(isVideo: boolean, onPictureNeeded = () => {}) {
  const track = createPublishedTrack(isVideo, { mid: '', layerNames: [] }, onPictureNeeded);
  const source = randomInt(1, 0xffffffff);
  let sequence = randomInt(0x7fff);
  const layer = createLayer(source, 0, sequence);
  track.layers.set(source, layer);

  function send(time: number, isLast: boolean, payload: Buffer) {
    const header = Buffer.alloc(12);
    sequence = (sequence + 1) & 0xffff;
    header[0] = 128;
    header[1] = isLast ? 128 : 0;
    header.writeUInt16BE(sequence, 2);
    header.writeUInt32BE(((isVideo ? 90 : 48) * time) >>> 0, 4);
    header.writeUInt32BE(source, 8);
    layer.count(sequence);
    track.receive(layer, Buffer.concat([header, payload]));
  }
  let sounds = 0;
  return {
    track,
    show(time: number, data: Buffer) {
      // The film rounds its times. In sound that would be heard.
      if (!isVideo) return send(step * sounds++, false, data);
      for (let at = 0; at < data.length; at += mostBytes) {
        // The head of each piece says whether a picture begins with it.
        const head = Buffer.from([at === 0 ? 16 : 0]);
        send(time, at + mostBytes >= data.length, Buffer.concat([head, data.subarray(at, at + mostBytes)]));
      }
    },
  };
}

/** Shows a film again and again. Whoever comes in between sees its next whole picture at once. */
export function playFilm(frames: readonly FilmFrame[]): {
  picture: PublishedTrack;
  sound: PublishedTrack;
  stop(): void;
} {
  const picture = createSender(true, skip);
  const sound = createSender(false);
  const length = frames.at(-1)!.time + step;
  const start = performance.now();
  let next = 0;
  let skipped = 0;
  const frameAt = (number: number) => frames[number % frames.length]!;
  const dueAt = (number: number) => frameAt(number).time + length * Math.floor(number / frames.length) - skipped;

  function skip() {
    const isWhole = ({ isVideo, data }: FilmFrame) => isVideo && (data[0]! & 1) === 0;
    while (!isWhole(frameAt(next))) next++;
    skipped += Math.max(0, dueAt(next) - (performance.now() - start));
  }
  const timer = setInterval(() => {
    for (const now = performance.now() - start; dueAt(next) <= now; next++) {
      const { isVideo, data } = frameAt(next);
      (isVideo ? picture : sound).show(dueAt(next), data);
    }
  }, step);
  return { picture: picture.track, sound: sound.track, stop: () => clearInterval(timer) };
}
