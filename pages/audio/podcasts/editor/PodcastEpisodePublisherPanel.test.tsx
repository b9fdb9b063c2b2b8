import { fireEvent, screen } from '@testing-library/react';
import { test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { WorkspaceNavigationProvider } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';
import { foundCommunity } from '../../../../local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '../../../../local/backend/world/openSmallWorld.ts';
import { smallPeople } from '../../../../local/backend/world/smallWorld.ts';
import { samplePodcast } from '../parts/samplePodcast.ts';
import { PodcastEpisodePublisherPanel } from './PodcastEpisodePublisherPanel.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
const { ada } = smallPeople;

test('whoever chooses a recording without a connection needn’t choose it again', async () => {
  const { id } = foundCommunity(world.db, { kind: 'podcast', owner_id: ada.id, name: 'Kettle talk' });
  renderInShell(
    <WorkspaceNavigationProvider>
      <PodcastEpisodePublisherPanel podcast={samplePodcast(ada.id, { id, ownerId: ada.id })} episode={undefined} />
    </WorkspaceNavigationProvider>,
  );
  fireEvent.change(screen.getByRole('textbox', { name: 'Title' }), { target: { value: 'Descaling' } });
  world.trouble.drop('podcast_episodes');
  const recording = new File(['RIFF'], 'kettle.wav', { type: 'audio/wav' });
  fireEvent.change(screen.getByLabelText('Choose a recording'), { target: { files: [recording] } });
  await screen.findByRole('button', { name: 'Retry' });
});
