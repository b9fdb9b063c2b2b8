import { useState } from 'react';
import { unlockVoiceAudioContext } from '#voice/devices/voiceAudioContext.ts';
import { readWatchPlayerVolume, writeWatchPlayerVolume } from '../watchMemory.ts';

const usualVolume = 0.85;

/** How loud a stream is. It begins silent, and what people choose here changes no other room. */
export function useWatchSound(apply: (volume: number) => void) {
  const [{ volume, isMuted }, setSound] = useState(() => ({ volume: readWatchPlayerVolume(), isMuted: true }));
  const [wasHeard, setHeard] = useState(false);
  const isSilent = isMuted || volume === 0;

  function change(next: number) {
    setSound({ volume: next, isMuted: next === 0 });
    writeWatchPlayerVolume(next);
    if (next > 0) {
      // Called in the click, which allows the sound.
      unlockVoiceAudioContext();
      setHeard(true);
    }
    apply(next);
  }
  return {
    volume: isSilent ? 0 : volume,
    isSilent,
    /** Until then a button in the middle of the picture says that there is something to hear. */
    wasHeard,
    change,
    toggle() {
      if (isSilent) return change(volume || usualVolume);
      setSound({ volume, isMuted: true });
      apply(0);
    },
  };
}

export type WatchSound = ReturnType<typeof useWatchSound>;
