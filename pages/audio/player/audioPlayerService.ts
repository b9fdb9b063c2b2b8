import { keptSession } from '#shell/kernel/keptSession.ts';
import { type AudioPlayerSnapshot, idleAudio } from './audioPlayerSnapshot.ts';
import type { AudioPlayer } from './parts/createAudioPlayer.ts';

/** The one player of the application. It goes on whatever screen the person looks at, and ends with the sign-in. */
export const audioPlayerService = keptSession<AudioPlayerSnapshot, AudioPlayer>('audioPlayer', idleAudio, async shell =>
  (await import('./parts/openAudioPlayer.ts')).openAudioPlayer(shell),
);
