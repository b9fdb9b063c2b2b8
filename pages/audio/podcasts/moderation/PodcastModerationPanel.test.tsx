import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { createFirstRoles } from '#communities/rules/firstRoles.ts';
import { sampleMember } from '#communities/rules/sampleCommunity.ts';
import { podcast_episode_comments } from '#local/backend/modules/audio/podcastAnswers.ts';
import { podcast_episodes } from '#local/backend/modules/audio/podcastEpisodes.ts';
import { roles } from '#local/backend/modules/communities/communities.ts';
import { admit, foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { safety_reports } from '#local/backend/modules/communities/reports.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { feature } from '../../podcasts.feature.ts';
import { samplePodcast } from '../parts/samplePodcast.ts';
import { PodcastModerationPanel } from './PodcastModerationPanel.tsx';

const world = openSmallWorld({ signedIn: 'dora' });
const { ada, ben, dora } = smallPeople;

test('who looks after comments finds the reports of those, and may still remove one that was dismissed', async () => {
  const { id: community_id } = foundCommunity(world.db, { kind: 'podcast', owner_id: ada.id, name: 'Kettle talk' });
  admit(world.db, community_id, dora.id, world.db(roles).find({ community_id, name: 'Podcast Editor' })!.id);
  const { id: episode_id } = world.db(podcast_episodes).insert({ community_id, author_user_id: ada.id, title: 'Tea' });
  const comment = world.db(podcast_episode_comments).insert({ episode_id, author_id: ben.id, body: 'Buy vinegar!' });
  const report = { community_id, reporter_id: ada.id, reason: 'spam', description: 'Again' };
  world.db(safety_reports).insert({ ...report, target_type: 'podcast_comment', target_id: comment.id });
  world.db(safety_reports).insert({ ...report, target_type: 'podcast_episode', target_id: episode_id });
  world.db(safety_reports).insert({ ...report, target_type: 'user', target_id: ben.id });

  const members = [sampleMember(dora.id, 'podcast-editor'), { ...sampleMember(ben.id), displayName: 'Ben' }];
  const place = { id: community_id, roles: createFirstRoles('sky', 'podcast'), members };
  const podcast = samplePodcast(dora.id, place);
  const { shell } = renderInShell(
    <>
      <PodcastModerationPanel podcast={podcast} />
      <DialogLayer />
    </>,
    [feature],
    dora.id,
  );
  act(() => shell.use(communityStore).addCommunity(podcast.community));
  await screen.findByText('Open: 1');
  screen.getByText('Ben');
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Only vinegar' } });
  fireEvent.click(screen.getByRole('button', { name: 'Dismiss' }));
  fireEvent.click(await screen.findByText('Dismissed'));
  fireEvent.click(await screen.findByRole('button', { name: 'Remove comment' }));
  const dialog = within(await screen.findByRole('dialog'));
  fireEvent.change(dialog.getByRole('textbox'), { target: { value: 'It is advertising' } });
  fireEvent.click(dialog.getByRole('button', { name: 'Remove comment' }));
  await waitFor(() => expect(world.db(podcast_episode_comments).get(comment.id)?.deleted_at).not.toBeNull());
  expect(world.db(safety_reports).find({ target_id: comment.id })?.status).toBe('dismissed');
});
