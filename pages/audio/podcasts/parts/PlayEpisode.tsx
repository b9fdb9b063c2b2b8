import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { PlayButton } from '../../player/PlayButton.tsx';
import { playEpisode } from '../../player/playAudio.ts';

interface PlayEpisodeProps {
  episode: PodcastEpisode;
  /** What is heard afterwards. */
  queue?: readonly PodcastEpisode[];
  small?: boolean;
}

export function PlayEpisode({ episode, queue, small }: PlayEpisodeProps) {
  const shell = useShell();
  const { id, title } = episode;
  return (
    <PlayButton
      audio={{ type: 'podcast_episode', id, title }}
      {...(small && { small, className: 'audio-episode-play' })}
      onPlay={() => playEpisode(shell, episode, queue)}
    />
  );
}
