import { fireEvent, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { samplePodcastEpisode } from '../catalogue/samplePodcastEpisode.ts';
import { sampleRadioSession } from '../catalogue/sampleRadioSession.ts';
import { MiniPlayer } from './MiniPlayer.tsx';
import { PlayButton } from './PlayButton.tsx';
import { playEpisode, playStation } from './playAudio.ts';
import { SampleSound } from './sampleSound.ts';

const sounds: SampleSound[] = [];
class HeardSound extends SampleSound {
  constructor() {
    super();
    sounds.unshift(this);
  }
}
beforeEach(() => vi.stubGlobal('Audio', HeardSound));

function Library() {
  const shell = useShell();
  const episodes = [samplePodcastEpisode(), samplePodcastEpisode({ id: 'lamps', title: 'Lamps' })];
  return episodes.map(episode => (
    <PlayButton
      key={episode.id}
      small
      audio={{ ...episode, type: 'podcast_episode' }}
      onPlay={() => playEpisode(shell, episode, episodes)}
    />
  ));
}

test('what people play in a list goes on in the player, where they steer it', async () => {
  renderInShell(
    <>
      <Library />
      <MiniPlayer />
    </>,
  );
  fireEvent.click(screen.getByRole('button', { name: 'Play: Kettles' }));
  const player = await screen.findByRole('region', { name: 'Player: Kettles' });
  await expect.poll(() => sounds[0]?.paused).toBe(false);
  fireEvent.keyDown(player, { key: 'ArrowRight' });
  expect(sounds[0]!.currentTime).toBe(15);
  fireEvent.click(screen.getByRole('button', { name: 'Pause: Kettles' }));
  expect(sounds[0]!.paused).toBe(true);
  fireEvent.click(screen.getByRole('button', { name: 'Next episode' }));
  await screen.findByRole('region', { name: 'Player: Lamps' });
  fireEvent.click(screen.getByRole('button', { name: 'Close the player' }));
  expect(screen.queryByRole('region', { name: /Player/ })).toBeNull();
});

test('a station has no other place than now, nor another speed', async () => {
  const { shell } = renderInShell(<MiniPlayer />);
  await playStation(shell, sampleRadioSession());
  await screen.findByRole('region', { name: 'Player: Night shift' });
  expect(screen.queryByRole('button', { name: 'Next episode' })).toBeNull();
  expect(screen.getAllByRole('slider').map(slider => slider.ariaLabel)).toEqual(['Volume']);
  // Nobody answers here, so nobody can join the audience.
  await screen.findByRole('alert');
});
