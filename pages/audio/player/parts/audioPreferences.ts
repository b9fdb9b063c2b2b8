import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import type { PageStorage } from '#core/storage/pageStorage.ts';
import { type AudioPlayerSnapshot, idleAudio } from '../audioPlayerSnapshot.ts';

const keys = { volume: 'zuvan.audio.volume.v1', rate: 'zuvan.podcast.playbackRate.v1' } as const;

export const podcastPlaybackRates = [0.75, 1, 1.25, 1.5, 2];

export type AudioPreferences = ReturnType<typeof createAudioPreferences>;

/** How loud and how fast people listen on this machine. */
export function createAudioPreferences(storage: PageStorage) {
  const readNumber = (key: string) => Number.parseFloat(storage.read(key) ?? '');
  return {
    read(): Pick<AudioPlayerSnapshot, 'volume' | 'rate'> {
      const [volume, rate] = [readNumber(keys.volume), readNumber(keys.rate)];
      return {
        volume: volume >= 0 && volume <= 1 ? volume : idleAudio.volume,
        rate: podcastPlaybackRates.includes(rate) ? rate : idleAudio.rate,
      };
    },
    write(name: keyof typeof keys, value: number): void {
      if (!storage.write(keys[name], String(value))) {
        devicePreferencePersistence.reportPreferenceWriteFailure(keys[name]);
      }
    },
  };
}
