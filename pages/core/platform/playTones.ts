export interface Tone {
  readonly frequency: number;
  /** Seconds from the beginning of the whole. */
  readonly at: number;
  readonly length: number;
  readonly level: number;
  /** Seconds that it keeps its level once it has risen; else it falls at once. */
  readonly held?: number;
}

const rise = 0.02;

/** Schedules tones that begin and end softly, so that none of them clicks. `start` is a time of the audio clock. */
export function playTones(audio: BaseAudioContext, tones: readonly Tone[], start = audio.currentTime): void {
  for (const { frequency, at, length, level, held = 0 } of tones) {
    const begin = start + at;
    const oscillator = audio.createOscillator();
    const gain = audio.createGain();
    oscillator.frequency.value = frequency;
    gain.gain.setValueAtTime(0, begin);
    gain.gain.linearRampToValueAtTime(level, begin + rise);
    gain.gain.setValueAtTime(level, begin + rise + held);
    gain.gain.linearRampToValueAtTime(0, begin + length);
    oscillator.connect(gain).connect(audio.destination);
    oscillator.start(begin);
    oscillator.stop(begin + length + rise);
  }
}
