import { expect, test } from 'vitest';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { podcast_episode_comments } from '#local/backend/modules/audio/podcastAnswers.ts';
import { podcast_episodes, podcast_series } from '#local/backend/modules/audio/podcastEpisodes.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { podcastCommunityService } from '../podcasts/podcastCommunityService.ts';
import { podcastPublisherService } from '../podcasts/podcastPublisherService.ts';
import { podcastService } from '../podcasts/podcastService.ts';
import { radioService } from '../radio/radioService.ts';

const world = openSmallWorld({ signedIn: 'ada' });
const owner_id = smallPeople.ada.id;

test('what was stored without an answer is stored no second time, but as it was changed meanwhile', async () => {
  const { db, trouble } = world;
  const { id: station } = foundCommunity(db, { kind: 'radio', owner_id, name: 'Kettle FM' });
  const { id: podcast } = foundCommunity(db, { kind: 'podcast', owner_id, name: 'Kettle talk' });
  const out = { audio_url: '/whistle.mp3', duration_seconds: 60, status: 'published' } as const;
  const heard = db(podcast_episodes).insert({ ...out, community_id: podcast, author_user_id: owner_id, title: 'Out' });
  const episode = { description: '', seriesId: null, tags: [], isExplicit: false };
  const broadcast = { description: '', startsAt: new Date().toISOString(), scheduledEndAt: null, programId: null };
  type Store = (id: string, title: string) => Promise<ServiceResult>;
  const kinds: Record<string, Store> = {
    radio_sessions: (id, title) => radioService.startRadioSession(id, station, { ...broadcast, title }),
    podcast_episodes: (id, title) => podcastPublisherService.createDraft(id, podcast, { ...episode, title }),
    podcast_series: (id, title) => podcastCommunityService.createSeries(podcast, { id, title, description: '' }),
    podcast_episode_comments: id => podcastService.commentOnPodcastEpisode(id, heard.id, 'Mine is lower'),
  };
  for (const [table, store] of Object.entries(kinds)) {
    const id = crypto.randomUUID();
    const mend = trouble.loseReply(`POST /rest/v1/${table}`);
    expect(await store(id, 'Whistles'), table).toMatchObject({ error: { code: 'NETWORK' } });
    mend();
    expect(await store(id, 'Long whistles'), table).toMatchObject({ ok: true });
  }
  const changed = { title: 'Long whistles' };
  expect(db(radio_sessions).where()).toMatchObject([changed]);
  expect(db(podcast_series).where()).toMatchObject([changed]);
  expect(db(podcast_episodes).where({ status: 'draft' })).toMatchObject([changed]);
  expect(db(podcast_episode_comments).size).toBe(1);
});

test('what was stored and only lost its answer counts as stored', async () => {
  const { db, trouble } = world;
  const { id: podcast } = foundCommunity(db, { kind: 'podcast', owner_id, name: 'Kettle notes' });
  const id = crypto.randomUUID();
  trouble.loseReply('POST /rest/v1/podcast_series', 1);
  expect(await podcastCommunityService.createSeries(podcast, { id, title: 'Steam', description: '' })).toMatchObject({
    ok: true,
  });
  expect(db(podcast_series).where({ community_id: podcast })).toMatchObject([{ id, title: 'Steam' }]);
});
