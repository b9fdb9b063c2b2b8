import { expect, onTestFinished, test } from 'vitest';
import { podcast_episode_comments } from '#local/backend/modules/audio/podcastAnswers.ts';
import { podcast_episodes } from '#local/backend/modules/audio/podcastEpisodes.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { podcastModerationService } from './podcastModerationService.ts';
import { podcastService } from './podcastService.ts';

const world = openSmallWorld({ signedIn: 'ada' });

test.each([
  ['its author', (id: string) => podcastService.deletePodcastComment(id)],
  ['a moderator', (id: string) => podcastModerationService.moderateComment(id, 'It names a neighbour')],
])('a comment that %s removes is gone, also when the browser asks twice', async (_, remove) => {
  const author_id = smallPeople.ada.id;
  const { id: community_id } = foundCommunity(world.db, { kind: 'podcast', owner_id: author_id, name: 'Kettle talk' });
  const { id: episode_id } = world
    .db(podcast_episodes)
    .insert({ community_id, author_user_id: author_id, title: 'Whistles' });
  const { id } = world.db(podcast_episode_comments).insert({ episode_id, author_id, body: 'Mine is lower' });
  for (const route of ['rpc/moderate_podcast_comment', 'PATCH /rest/v1/podcast_episode_comments'])
    onTestFinished(world.trouble.repeat(route));
  expect(await remove(id)).toMatchObject({ ok: true });
});
