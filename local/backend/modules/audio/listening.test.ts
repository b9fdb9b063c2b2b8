import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { radio_sessions } from './audio.ts';
import { radio_listeners } from './listening.ts';
import { podcast_episodes } from './podcastEpisodes.ts';

const world = openSmallWorld();

test('only members join the audience of a broadcast, none once it is over, and whoever is lost no longer counts', async () => {
  const { id } = world.db(radio_sessions).insert({
    community_id: small.community,
    host_user_id: smallPeople.ada.id,
    title: 'Night shift',
    status: 'live',
    starts_at: new Date().toISOString(),
  });
  const ask = (who: 'ben' | 'cem', what: 'join' | 'heartbeat') =>
    call(world[who], `${what}_current_user_radio_listener`, { target_session_id: id });
  expect(await ask('cem', 'join')).toBe('RADIO_SESSION_NOT_FOUND');
  expect(await ask('ben', 'heartbeat')).toBe(false);
  expect(await ask('ben', 'join')).toBe(true);
  expect(await ask('ben', 'heartbeat')).toBe(true);
  const long = new Date(Date.now() - 600_000).toISOString();
  world.db(radio_listeners).update({ radio_session_id: id }, { last_seen_at: long });
  await expect.poll(() => world.db(radio_sessions).get(id)?.listener_count).toBe(0);
  world.db(radio_sessions).update({ id }, { status: 'ended' });
  expect(await ask('ben', 'heartbeat')).toBe(false);
  expect(await ask('ben', 'join')).toBe('RADIO_SESSION_NOT_LIVE');
});

test('whoever listens to an episode counts once, and nobody else says how many there are', async () => {
  const { ada, ben } = smallPeople;
  const episode = {
    community_id: small.community,
    author_user_id: ada.id,
    title: 'Descaling',
    audio_url: '/descaling.mp3',
  };
  const { id } = world.db(podcast_episodes).insert({ ...episode, status: 'published', duration_seconds: 60 });
  for (const position_seconds of [10, 20]) {
    const place = { episode_id: id, user_id: ben.id, position_seconds, duration_seconds: 60 };
    const heard = { ...place, last_played_at: new Date().toISOString() };
    await world.ben.from('podcast_playback_progress').upsert(heard, { onConflict: 'user_id,episode_id' });
  }
  const count = () => world.db(podcast_episodes).get(id)?.listener_count;
  await expect.poll(count).toBe(1);
  const change = async (changes: object) =>
    (await world.ada.from('podcast_episodes').update(changes).eq('id', id).select('id')).data?.length ?? 0;
  expect([await change({ title: 'Limescale' }), await change({ listener_count: 900 })]).toEqual([1, 0]);
});

test('a station without a studio sends without an end', async () => {
  const listening = new AbortController();
  const answer = await fetch(`${world.address}/functions/v1/station-sound`, { signal: listening.signal });
  const reader = answer.body!.getReader();
  const { value } = await reader.read();
  expect(Buffer.from(value!).toString('latin1', 0, 16)).toMatch(/^RIFF.{4}WAVEfmt $/s);
  expect((await reader.read()).done).toBe(false);
  listening.abort();
});
