import type { RoutedAudioContext } from './deviceSound.ts';

let shared: RoutedAudioContext | undefined;
let isInRoom = false;
let falling: ReturnType<typeof setTimeout> | undefined;

/** Longer than any chime, and than it usually takes from a click into the room. */
const wakefulness = 10_000;

/** What the chimes play on, and the voices of a direct call. Undefined until somebody has unlocked it. */
export const getVoiceAudioContext = (): RoutedAudioContext | undefined =>
  shared?.state === 'closed' ? undefined : shared;

/** Browsers play sounds only after a click or a key. Call this in its handler, before anything is waited for. */
export function unlockVoiceAudioContext(): void {
  if (!globalThis.AudioContext) return;
  try {
    shared = getVoiceAudioContext() ?? new AudioContext();
    shared.resume().catch(() => {});
    const silence = shared.createBufferSource();
    silence.buffer = shared.createBuffer(1, 1, shared.sampleRate);
    silence.connect(shared.destination);
    silence.onended = () => silence.disconnect();
    silence.start();
    fallAsleepLater();
  } catch {
    // A machine without a sound device has nothing to unlock.
  }
}

/** In a room it stays awake, outside it sleeps soon after each sound: it costs power even while nothing plays. */
export function keepVoiceAudioAwake(isWanted: boolean): void {
  isInRoom = isWanted;
  if (isWanted)
    getVoiceAudioContext()
      ?.resume()
      .catch(() => {});
  else fallAsleepLater();
}

/** A device that has gone leaves it to the system's own, which "default" stands for. */
export async function routeVoiceAudio(outputId: string): Promise<void> {
  const audio = getVoiceAudioContext();
  // It would stay with a device that has gone, also when that is chosen again.
  await audio?.setSinkId?.('');
  if (outputId !== 'default') await audio?.setSinkId?.(outputId).catch(() => {});
}

function fallAsleepLater(): void {
  clearTimeout(falling);
  falling = setTimeout(() => {
    if (!isInRoom)
      getVoiceAudioContext()
        ?.suspend()
        .catch(() => {});
  }, wakefulness);
}
