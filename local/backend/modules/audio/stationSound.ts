import { fn, type Services } from '../../core/module.ts';

const rate = 8_000;
/** Hertz of four chords, each heard for four seconds. */
const chords = [
  [220, 261.6, 329.6],
  [174.6, 220, 261.6],
  [130.8, 196, 329.6],
  [196, 246.9, 293.7],
];

/** The head of a recording whose end nobody knows: 8 bits, one channel. */
function startRecording(): Buffer {
  const head = Buffer.alloc(44, 'RIFF....WAVEfmt ', 'latin1');
  head.writeUInt32LE(0xff_ff_ff_ff, 4);
  head.writeUInt32LE(16, 16);
  for (const [place, value] of [1, 1].entries()) head.writeUInt16LE(value, 20 + 2 * place);
  for (const place of [24, 28]) head.writeUInt32LE(rate, place);
  for (const [place, value] of [1, 8].entries()) head.writeUInt16LE(value, 32 + 2 * place);
  head.write('data', 36);
  head.writeUInt32LE(0xff_ff_ff_ff, 40);
  return head;
}

function playSecond(second: number): Buffer {
  const chord = chords[Math.floor(second / 4) % chords.length]!;
  return Buffer.from(
    Array.from({ length: rate }, (_, index) => {
      const time = second + index / rate;
      const swell = Math.sin((Math.PI * (time % 4)) / 4);
      const sum = chord.reduce((total, pitch) => total + Math.sin(2 * Math.PI * pitch * time), 0);
      return Math.round(128 + 24 * swell * sum);
    }),
  );
}

/** What a station sends that has no studio: slow chords, for as long as somebody listens. */
export const stationSound = fn('station-sound', () => {
  let second = 0;
  let timer: ReturnType<typeof setInterval> | undefined;
  const sound = new ReadableStream<Uint8Array>({
    start(stream) {
      const play = () => {
        stream.enqueue(playSecond(second));
        second += 1;
      };
      stream.enqueue(startRecording());
      // Chromium begins to play only when it has some 240 KB.
      for (let ahead = 0; ahead < 40; ahead += 1) play();
      timer = setInterval(play, 1_000);
    },
    cancel: () => clearInterval(timer),
  });
  return new Response(sound, { headers: { 'content-type': 'audio/wav', 'cache-control': 'no-store' } });
});

export const stationAddress = ({ storage }: Pick<Services, 'storage'>): string =>
  new URL('/functions/v1/station-sound', storage.publicUrl('audio-covers', '')).href;
