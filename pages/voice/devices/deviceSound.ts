import { playTones } from '#core/platform/playTones.ts';

/** Of Chromium; the languages' own types don't know it yet. */
export interface RoutedAudioContext extends AudioContext {
  setSinkId?(deviceId: string): Promise<void>;
}

const tickMs = 50;
/** Speech has gaps between its syllables: a meter that fell at once would only flicker. */
const fall = 0.8;
/** Speech at a normal distance fills about a fifth of what a microphone can take. */
const gain = 4;

/** Tells how loud a capture is, from 0 to 1, until the answer is called. */
export function followLevel(stream: MediaStream, tell: (level: number) => void): () => void {
  const audio = new AudioContext();
  const analyser = audio.createAnalyser();
  audio.createMediaStreamSource(stream).connect(analyser);
  const samples = new Float32Array(analyser.fftSize);
  let level = 0;
  const timer = setInterval(() => {
    analyser.getFloatTimeDomainData(samples);
    const loudness = Math.sqrt(samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length);
    level = Math.min(1, Math.max(loudness * gain, level * fall));
    tell(level);
  }, tickMs);
  return () => {
    clearInterval(timer);
    void audio.close();
  };
}

const testTones = [523.25, 659.25, 783.99].map((frequency, index) => ({
  frequency,
  at: index * 0.25,
  length: 0.3,
  level: 0.12,
  held: 0.15,
}));

export const canRouteSound = (): boolean => 'setSinkId' in (globalThis.AudioContext?.prototype ?? {});

/** Three friendly notes from one speaker. Answers once they have been heard, or when `signal` ends them. */
export async function playTestTone(deviceId: string, signal: AbortSignal): Promise<void> {
  const audio: RoutedAudioContext = new AudioContext();
  try {
    if (deviceId !== 'default') await audio.setSinkId?.(deviceId);
    await audio.resume();
    if (signal.aborted) return;
    playTones(audio, testTones);
    await new Promise<void>(resolve => {
      const timer = setTimeout(resolve, 900);
      signal.addEventListener('abort', () => {
        clearTimeout(timer);
        resolve();
      });
    });
  } finally {
    await audio.close();
  }
}
