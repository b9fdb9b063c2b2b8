import { isSafeMediaUrl } from './isSafeMediaUrl.ts';

/** How much is loaded for the sake of its wave: a few minutes of speech in sight, and whatever somebody listens to. */
const mostBytes = { seen: 1024 ** 2, heard: 15 * 1024 ** 2 };
/** In hertz: enough to tell loud from quiet. */
const sampleRate = 8_000;

async function load(url: string, use: keyof typeof mostBytes): Promise<ArrayBuffer | undefined> {
  // What the page holds itself can't be asked for: whoever has it passes it on.
  if (!isSafeMediaUrl(url) || url.startsWith('blob:')) return undefined;
  const answer = await fetch(url);
  if (answer.ok && Number(answer.headers.get('content-length')) <= mostBytes[use]) return answer.arrayBuffer();
  await answer.body?.cancel();
  return undefined;
}

/** How loud a recording is from its beginning to its end, each part between 0 and 1. Undefined when that can't be told. */
export async function readWave(
  source: string | Blob,
  parts: number,
  use: keyof typeof mostBytes,
): Promise<readonly number[] | undefined> {
  if (!('OfflineAudioContext' in globalThis)) return undefined;
  try {
    const content = await (typeof source === 'string' ? load(source, use) : source.arrayBuffer());
    if (!content) return undefined;
    const sound = await new OfflineAudioContext(1, 1, sampleRate).decodeAudioData(content);
    return measureWave(sound.getChannelData(0), parts);
  } catch {
    // It plays all the same, or says by itself that it can't.
    return undefined;
  }
}

/** The loudest part is 1. */
export function measureWave(samples: Float32Array, parts: number): readonly number[] {
  const length = Math.max(1, Math.floor(samples.length / parts));
  const loudness = Array.from({ length: parts }, (_, part) => {
    const slice = samples.subarray(part * length, (part + 1) * length);
    return Math.sqrt(slice.reduce((sum, sample) => sum + sample ** 2, 0) / length);
  });
  const loudest = Math.max(...loudness);
  return loudness.map(part => (loudest ? part / loudest : 0));
}
