/** When the bursts of one pattern begin, in seconds. */
const bursts = [0, 0.42, 1.2, 1.62];
const frequencies = [440, 480];
const level = 0.06;
const patternLength = 3_000;

/** Rings until it is stopped. Where the page may not play sounds it stays silent. */
export function createRingbackTone(open = () => new AudioContext()) {
  let context: AudioContext | undefined;
  let timer: ReturnType<typeof setInterval> | undefined;

  function scheduleRingbackPattern(audio: AudioContext, start: number): void {
    for (const at of bursts.map(burst => start + burst)) {
      for (const frequency of frequencies) {
        const oscillator = audio.createOscillator();
        const gain = audio.createGain();
        oscillator.frequency.value = frequency;
        gain.gain.setValueAtTime(0, at);
        gain.gain.linearRampToValueAtTime(level, at + 0.02);
        gain.gain.setValueAtTime(level, at + 0.28);
        gain.gain.linearRampToValueAtTime(0, at + 0.34);
        oscillator.connect(gain).connect(audio.destination);
        oscillator.start(at);
        oscillator.stop(at + 0.36);
      }
    }
  }

  return {
    start(): void {
      if (context) return;
      const audio = open();
      context = audio;
      const ring = () => scheduleRingbackPattern(audio, audio.currentTime);
      // A page that nobody has touched yet is refused, and the call rings without a sound.
      audio.resume().catch(() => {});
      ring();
      timer = setInterval(ring, patternLength);
    },
    /** Lets go of the sound device, which would keep the machine awake. */
    stop(): void {
      clearInterval(timer);
      void context?.close();
      context = undefined;
    },
  };
}
