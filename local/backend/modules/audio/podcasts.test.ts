import { beforeAll, beforeEach, expect, test } from 'vitest';
import { currentTime } from '../../core/schema.ts';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { audit_log } from '../communities/auditLog.ts';
import { roles } from '../communities/communities.ts';
import { admit, foundCommunity } from '../communities/founding.ts';
import { notifications } from '../notifications/notifications.ts';
import { tellOfNewEpisodes } from './episodeNews.ts';
import { podcast_episode_comments } from './podcastAnswers.ts';
import { keepPodcastSettings, podcast_episodes, podcast_series } from './podcastEpisodes.ts';

const world = openSmallWorld();
const { ada, ben, dora } = smallPeople;
let community_id: string;
let episode_id: string;

/** Ada owns the podcast, Dora edits, Ben listens, Cem is none of them. */
beforeAll(() => {
  community_id = foundCommunity(world.db, { kind: 'podcast', owner_id: ada.id, name: 'Kettle talk' }).id;
  admit(world.db, community_id, ben.id);
  admit(world.db, community_id, dora.id, world.db(roles).find({ community_id, name: 'Podcast Editor' })!.id);
});

beforeEach(() => {
  const heard = { audio_storage_path: 'some/file', duration_seconds: 60 };
  const episode = { community_id, author_user_id: ada.id, title: 'Descaling', ...heard };
  episode_id = world.db(podcast_episodes).insert(episode).id;
});

const publish = () => world.db(podcast_episodes).update({ id: episode_id }, { status: 'published' });

test.each([
  ['ada', { status: 'published' }, true],
  ['ada', { status: 'published', audio_storage_path: null }, false],
  ['ada', { title: ' ' }, false],
  ['ada', { author_user_id: ben.id }, false],
  ['dora', { title: 'Limescale' }, true],
  ['dora', { title: 'Limescale', status: 'published' }, false],
  ['dora', { audio_storage_path: 'another/file' }, false],
  ['ben', { title: 'Limescale' }, false],
] as const)('%s changes a draft to %j: %s', async (who, changes, isDone) => {
  const { data } = await world[who].from('podcast_episodes').update(changes).eq('id', episode_id).select('id');
  expect(data?.length === 1).toBe(isDone);
});

test('where the owner publishes new episodes, others prepare them and look after what is out', async () => {
  const { id: community_id } = foundCommunity(world.db, { kind: 'podcast', owner_id: ada.id, name: 'Tea talk' });
  admit(world.db, community_id, ben.id, world.db(roles).find({ community_id, name: 'Podcast Publisher' })!.id);
  const heard = { audio_storage_path: 'some/file', duration_seconds: 60 };
  const { id } = world.db(podcast_episodes).insert({ community_id, author_user_id: ben.id, title: 'Leaves', ...heard });
  const change = async (who: 'ada' | 'ben', changes: object) =>
    (await world[who].from('podcast_episodes').update(changes).eq('id', id).select('id')).data?.length === 1;
  keepPodcastSettings(world.db, community_id, { defaultPublisherRole: 'owner' });
  expect([await change('ben', { title: 'Leaf' }), await change('ben', { status: 'published' })]).toEqual([true, false]);
  expect(await change('ada', { status: 'published' })).toBe(true);
  expect([await change('ben', { title: 'Tea' }), await change('ben', { status: 'draft' })]).toEqual([true, true]);
  keepPodcastSettings(world.db, community_id, {});
  expect(await change('ben', { status: 'published' })).toBe(true);
});

test('a draft is seen by those who make the podcast, and what is published can’t be deleted', async () => {
  const count = async (who: 'ada' | 'ben' | 'cem' | 'dora') =>
    (await world[who].from('podcast_episodes').select('id').eq('id', episode_id)).data?.length;
  expect([await count('ada'), await count('dora'), await count('ben')]).toEqual([1, 1, 0]);
  publish();
  expect([await count('ben'), await count('cem')]).toEqual([1, 1]);
  await world.ada.from('podcast_episodes').delete().eq('id', episode_id);
  expect(await count('ada')).toBe(1);
});

test('members comment on what is published; a comment goes when its author or a moderator says so', async () => {
  const say = async (who: 'ben' | 'cem', author_id: string) =>
    (await world[who].from('podcast_episode_comments').insert({ episode_id, author_id, body: 'Vinegar!' })).error?.code;
  expect(await say('ben', ben.id)).toBe('42501');
  publish();
  expect(await say('ben', ada.id)).toBe('42501');
  expect(await say('cem', smallPeople.cem.id)).toBe('42501');
  expect(await say('ben', ben.id)).toBeUndefined();

  const { id } = world.db(podcast_episode_comments).find({ episode_id })!;
  const moderation = { target_comment_id: id, moderation_reason: 'Advertises vinegar' };
  expect(await call(world.ben, 'moderate_podcast_comment', moderation)).toBe('PERMISSION_DENIED');
  expect(await call(world.dora, 'moderate_podcast_comment', { ...moderation, moderation_reason: 'No' })).toBe(
    'REASON_REQUIRED',
  );
  expect(await call(world.dora, 'moderate_podcast_comment', moderation)).toBe(true);
  const { data: left } = await world.ada.from('podcast_episode_comments').select('body').eq('episode_id', episode_id);
  expect(left).toEqual([{ body: null }]);
  expect(world.db(audit_log).has({ target_id: id, reason: 'Advertises vinegar' })).toBe(true);
});

test('those who publish gather episodes in series of their own podcast', async () => {
  const begin = async (who: 'ada' | 'ben' | 'dora') => {
    const series = { community_id, created_by: smallPeople[who].id, title: 'Small machines' };
    return (await world[who].from('podcast_series').insert(series).select('id').single()).data?.id as
      | string
      | undefined;
  };
  expect([await begin('dora'), await begin('ben')]).toEqual([undefined, undefined]);
  const place = async (series_id: string | undefined) => {
    const { data } = await world.ada.from('podcast_episodes').update({ series_id }).eq('id', episode_id).select('id');
    return data?.length === 1;
  };
  expect(await place(await begin('ada'))).toBe(true);
  const elsewhere = { community_id: small.community, created_by: ada.id, title: 'Elsewhere' };
  expect(await place(world.db(podcast_series).insert(elsewhere).id)).toBe(false);
});

test('only publishers store files, and only for their own podcast', async () => {
  const store = async (who: 'ada' | 'ben' | 'dora', community: string) => {
    const path = `communities/${community}/podcasts/${episode_id}/audio/${who}.wav`;
    const sound = new Blob(['RIFF'], { type: 'audio/wav' });
    return (await world[who].storage.from('podcast-audio').upload(path, sound)).error === null;
  };
  expect([
    await store('ada', community_id),
    await store('dora', community_id),
    await store('ben', community_id),
  ]).toEqual([true, false, false]);
  expect(await store('ada', crypto.randomUUID())).toBe(false);
});

test('members hear once of an episode that comes out, and newcomers of none that was there before them', () => {
  const listListeners = () => {
    tellOfNewEpisodes(world.db);
    return world
      .db(notifications)
      .where({ podcast_episode_id: episode_id })
      .map(({ recipient_id }) => recipient_id);
  };
  expect(listListeners()).toEqual([]);
  const publishNow = () =>
    world.db(podcast_episodes).update({ id: episode_id }, { status: 'published', published_at: currentTime() });
  publishNow();
  expect(new Set(listListeners())).toEqual(new Set([ben.id, dora.id]));
  admit(world.db, community_id, smallPeople.cem.id);
  publishNow();
  expect(listListeners()).toHaveLength(2);
});
