import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { podcast_episodes, podcast_series } from '#local/backend/modules/audio/podcastEpisodes.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { samplePodcast } from '../parts/samplePodcast.ts';
import { podcastCommunityService } from '../podcastCommunityService.ts';
import { SeriesDialog } from './SeriesDialog.tsx';
import { SeriesSection } from './SeriesSection.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
const { ada } = smallPeople;

function Series({ communityId }: { communityId: string }) {
  const library = useLoaded(communityId, () => podcastCommunityService.getShellSnapshot(communityId));
  return <SeriesSection podcast={samplePodcast(ada.id, { id: communityId, ownerId: ada.id }, { library })} />;
}

test('a series goes once its owner has said so, and its episodes stay', async () => {
  const { id: community_id } = foundCommunity(world.db, { kind: 'podcast', owner_id: ada.id, name: 'Kettle talk' });
  const { id: series_id } = world.db(podcast_series).insert({ community_id, title: 'Whistles', created_by: ada.id });
  const episode = { community_id, series_id, author_user_id: ada.id, title: 'The long one' };
  const { id } = world.db(podcast_episodes).insert(episode);
  renderInShell(<Series communityId={community_id} />, [], ada.id);
  fireEvent.click(await screen.findByRole('button', { name: 'Options for Whistles' }));
  fireEvent.click(await screen.findByRole('menuitem', { name: 'Delete…' }));
  await screen.findByText('Delete this series?');
  screen.getByText('Whistles');
  fireEvent.click(screen.getByRole('button', { name: 'Delete' }));
  await screen.findByText('No series yet');
  expect(world.db(podcast_episodes).has({ id })).toBe(true);
});

test('whoever edits a series that a colleague deletes meanwhile keeps their words and learns of it', async () => {
  const { id: community_id } = foundCommunity(world.db, { kind: 'podcast', owner_id: ada.id, name: 'Lamp talk' });
  const { id } = world.db(podcast_series).insert({ community_id, title: 'Wicks', created_by: ada.id });
  const onClose = vi.fn();
  const podcast = samplePodcast(ada.id, { id: community_id, ownerId: ada.id });
  const series = { id, title: 'Wicks', description: '' };
  renderInShell(<SeriesDialog podcast={podcast} series={series} onClose={onClose} />, [], ada.id);
  fireEvent.change(screen.getByRole('textbox', { name: 'Description' }), { target: { value: 'Round ones' } });
  world.db(podcast_series).update({ id }, { is_active: false });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('This content isn’t available.');
  expect(onClose).not.toHaveBeenCalled();
});
