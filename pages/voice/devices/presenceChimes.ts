import { playTones } from '#core/platform/playTones.ts';
import { getVoiceAudioContext, unlockVoiceAudioContext } from './voiceAudioContext.ts';
import { voiceDeviceService } from './voiceDeviceService.ts';

const length = 0.12;
const level = 0.05;
const startDelay = 0.02;

export interface PresenceChimePlayer {
  playJoin(): void;
  playLeave(): void;
  /** Call it in the handler of a click, so that the chimes may sound later. */
  prime(): void;
}

interface Needs {
  isWanted(): boolean;
  getAudio(): BaseAudioContext | undefined;
  unlock(): void;
}

/** Tells who listens that somebody came or went. What can't sound now is not made up for later. */
export function createPresenceChimePlayer({ isWanted, getAudio, unlock }: Needs): PresenceChimePlayer {
  function playToneSequence(...frequencies: number[]): void {
    const audio = getAudio();
    if (!isWanted() || audio?.state !== 'running') return;
    const tones = frequencies.map((frequency, index) => ({ frequency, at: index * length, length, level }));
    playTones(audio, tones, audio.currentTime + startDelay);
  }
  return {
    playJoin: () => playToneSequence(587.33, 880),
    playLeave: () => playToneSequence(587.33, 440),
    prime: unlock,
  };
}

export const presenceChimePlayer = createPresenceChimePlayer({
  isWanted: () => voiceDeviceService.getSnapshot().presenceChimes,
  getAudio: getVoiceAudioContext,
  unlock: unlockVoiceAudioContext,
});
