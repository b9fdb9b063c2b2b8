import { fireEvent, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { samplePodcastEpisode } from '../catalogue/samplePodcastEpisode.ts';
import { sampleRadioSession } from '../catalogue/sampleRadioSession.ts';
import { AudioMiniPlayer } from './AudioMiniPlayer.tsx';
import { PlayButton } from './PlayButton.tsx';
import { listenToRadio, playEpisode } from './playAudio.ts';
import { SampleSound } from './sampleSound.ts';

const world = openSmallWorld({ signedIn: 'ben' });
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
      <AudioMiniPlayer />
    </>,
  );
  fireEvent.click(screen.getByRole('button', { name: 'Play · Kettles' }));
  const player = await screen.findByRole('region', { name: 'Player: Kettles' });
  await expect.poll(() => sounds[0]?.paused).toBe(false);
  fireEvent.keyDown(player, { key: 'ArrowRight' });
  expect(sounds[0]!.currentTime).toBe(15);
  fireEvent.click(screen.getByRole('button', { name: 'Pause · Kettles' }));
  expect(sounds[0]!.paused).toBe(true);
  fireEvent.click(screen.getByRole('button', { name: 'Next episode' }));
  await screen.findByRole('region', { name: 'Player: Lamps' });
  fireEvent.click(screen.getByRole('button', { name: 'Close the player' }));
  expect(screen.queryByRole('region', { name: /Player/ })).toBeNull();
});

test('a broadcast that is over can’t be played again', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const session = { community_id: small.community, host_user_id: smallPeople.ada.id, title: 'Night shift' };
  const { id } = world.db(radio_sessions).insert({ ...session, status: 'live', starts_at: '2026-03-01T20:00:00Z' });
  const { shell } = renderInShell(<AudioMiniPlayer />, [], smallPeople.ben.id);
  await listenToRadio(shell, sampleRadioSession({ id }));
  await screen.findByText(/Live radio$/);
  world.db(radio_sessions).update({ id }, { status: 'ended' });
  vi.advanceTimersByTime(20_000);
  await screen.findByText('This broadcast has ended.');
  expect(screen.getByRole('button', { name: 'Play' })).toHaveProperty('disabled', true);
  vi.useRealTimers();
});

test('a station has no other place than now, nor another speed', async () => {
  const { shell } = renderInShell(<AudioMiniPlayer />);
  await listenToRadio(shell, sampleRadioSession());
  await screen.findByRole('region', { name: 'Player: Night shift' });
  expect(screen.queryByRole('button', { name: 'Next episode' })).toBeNull();
  expect(screen.getAllByRole('slider').map(slider => slider.ariaLabel)).toEqual(['Volume']);
  // The backend doesn’t know it, so nobody can join its audience.
  await screen.findByRole('alert');
});
