import { keptSession } from '#shell/kernel/keptSession.ts';
import { type AudioPlayerState, idleAudio } from './audioPlayerState.ts';
import type { AudioPlayer } from './parts/createAudioPlayer.ts';

/** The one player of the application. It goes on whatever screen the person looks at, and ends with the sign-in. */
export const audioPlayer = keptSession<AudioPlayerState, AudioPlayer>('audioPlayer', idleAudio, async shell =>
  (await import('./parts/openAudioPlayer.ts')).openAudioPlayer(shell),
);
