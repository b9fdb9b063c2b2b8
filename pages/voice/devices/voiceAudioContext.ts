let shared: AudioContext | undefined;

/** What the chimes play on, and the voices of a direct call. Undefined until somebody has unlocked it. */
export const getVoiceAudioContext = (): AudioContext | undefined => (shared?.state === 'closed' ? undefined : shared);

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
  } catch {
    // A machine without a sound device has nothing to unlock.
  }
}
