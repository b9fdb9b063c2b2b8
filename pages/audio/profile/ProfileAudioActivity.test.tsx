import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { podcast_playback_progress } from '#local/backend/modules/audio/listening.ts';
import { podcast_episode_reactions } from '#local/backend/modules/audio/podcastAnswers.ts';
import { podcast_episodes } from '#local/backend/modules/audio/podcastEpisodes.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ProfileAudioActivity } from './ProfileAudioActivity.tsx';

const world = openSmallWorld({ signedIn: 'ben' });
const { ada, ben } = smallPeople;
const titles = () => screen.queryAllByRole('heading', { level: 3 }).map(({ textContent }) => textContent);

test('a profile plays what somebody makes, and keeps for its owner what they have saved', async () => {
  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  const of = { community_id: small.community };
  const episode = { ...of, author_user_id: ada.id, audio_url: '/kettles.mp3', published_at: '2026-03-01T10:00:00Z' };
  const { id: kettles } = world.db(podcast_episodes).insert({
    ...episode,
    title: 'Kettles',
    status: 'published',
    listener_count: 2,
  });
  for (const user_id of [ada.id, ben.id]) {
    world.db(podcast_episode_reactions).insert({ episode_id: kettles, user_id, emoji: '👏' });
    // The backend counts those who have listened every second.
    const heard = { position_seconds: 60, duration_seconds: 60, last_played_at: episode.published_at };
    world.db(podcast_playback_progress).insert({ episode_id: kettles, user_id, ...heard });
  }
  world.db(podcast_episodes).insert({ ...episode, title: 'Not yet', status: 'draft' });
  const session = { ...of, host_user_id: ada.id, starts_at: '2026-02-01T10:00:00Z' };
  world
    .db(radio_sessions)
    .insert({ ...session, title: 'Over', status: 'ended', actual_started_at: '2026-01-15T12:00:00Z' });
  world.db(radio_sessions).insert({ ...session, title: 'Night shift', status: 'live' });

  const ofAda = renderInShell(<ProfileAudioActivity userId={ada.id} isOwn={false} cards={{}} showsAudio />, [], ben.id);
  await screen.findByText('Kettles');
  expect(titles()).toEqual(['Night shift', 'Over', 'Kettles']);
  screen.getByText(/^2 plays · /);
  screen.getByText(/Jan 15/);
  expect(screen.getAllByRole('button', { name: /^(Play|Listen)/ }).map(button => button.ariaLabel)).toEqual([
    'Listen · Night shift',
    'Play · Kettles',
  ]);
  fireEvent.click(screen.getByRole('button', { name: 'Save: Kettles' }));
  await screen.findByRole('button', { name: 'Saved: Kettles' });
  await expect.poll(() => world.countRequests('POST /rest/v1/saved_audio_items')).toBe(1);
  ofAda.unmount();

  const own = renderInShell(<ProfileAudioActivity userId={ben.id} isOwn cards={{}} showsAudio />, [], ben.id);
  await screen.findByRole('heading', { name: /Your listening shelf/ });
  expect(titles()).toEqual(['Kettles']);
  fireEvent.click(screen.getByRole('button', { name: 'Saved: Kettles' }));
  expect(titles()).toEqual([]);
  own.unmount();
  release.mockRestore();
});

test('nobody asks for what the person keeps to themselves', () => {
  const before = world.countRequests('radio_sessions');
  const onKnown = vi.fn();
  const { container } = renderInShell(
    <ProfileAudioActivity userId={ada.id} isOwn={false} cards={{}} onKnown={onKnown} />,
  );
  expect(onKnown).toHaveBeenCalledWith(true);
  expect(container.querySelector('.audio-profile')).toBeNull();
  expect(world.countRequests('radio_sessions')).toBe(before);
});
